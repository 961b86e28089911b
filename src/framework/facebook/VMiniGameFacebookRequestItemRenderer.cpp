#include "framework/facebook/VMiniGameFacebookRequestItemRenderer.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"

namespace framework {

void VMiniGameFacebookRequestItemRenderer::addPicture(Ref<VMiniGameFacebookPicture> image)
{
    _picture = std::move(image);
    addChild(_picture);
}

void VMiniGameFacebookRequestItemRenderer::addUsername(Ref<Text> text)
{
    _message = std::move(text);
    addChild(_message);
}

// The whole row takes the tap.
void VMiniGameFacebookRequestItemRenderer::addCheck(Ref<Button> box)
{
    _check = std::move(box);
    _check->setTouchable(false);
    addChild(_check);
}

void VMiniGameFacebookRequestItemRenderer::addImage(const Ref<Texture>& texture)
{
    _image = make<Image>(texture);
    addChild(_image);
}

void VMiniGameFacebookRequestItemRenderer::setData(Ref<Object> item)
{
    const auto* const request = dynamic_cast<const FacebookRequest*>(item.get());
    if (!request)
        return;
    Ref<FacebookFriend> sender;
    if (!request->fromId.empty())
        sender = make<FacebookFriend>(Value { { "uid", request->fromId } });
    _picture->setFriend(sender);
    _message->setText(messageFormatter(*request));
    _image->setTexture(game.theme().getFacebookRequestTexture(request->data));
    _image->readjustSize();
    setEnabled(request->enabled);
    _check->setEnabled(request->enabled);
    _check->setSelected(request->enabled && list()->isSelected(item));
    layOut();
}

void VMiniGameFacebookRequestItemRenderer::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    layOut();
}

void VMiniGameFacebookRequestItemRenderer::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    layOut();
}

void VMiniGameFacebookRequestItemRenderer::layOut()
{
    if (!_image)
        return;
    const auto center = [this](DisplayObject& part) { part.setY(half(h() - getHeight(part))); };
    _check->setX(innerL());
    _picture->setX(_check->x() + _check->w() + spacing.gapH);
    _image->setX(innerR() - _image->width());
    _message->setX(_picture->x() + _picture->width() + spacing.gapH);
    _message->setWidth(std::max(1.0, _image->x() - spacing.gapH - _message->x()));
    center(*_check);
    center(*_picture);
    center(*_message);
    center(*_image);
}

}
