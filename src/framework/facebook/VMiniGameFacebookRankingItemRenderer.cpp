#include "framework/facebook/VMiniGameFacebookRankingItemRenderer.h"

#include "framework/facebook/FacebookRanking.h"

namespace framework {

void VMiniGameFacebookRankingItemRenderer::addUsername(Ref<Text> text)
{
    _username = std::move(text);
    addChild(_username);
}

void VMiniGameFacebookRankingItemRenderer::addPicture(Ref<VMiniGameFacebookPicture> image)
{
    _picture = std::move(image);
    addChild(_picture);
}

void VMiniGameFacebookRankingItemRenderer::addScore(Ref<IconLabel> label)
{
    _score = std::move(label);
    addChild(_score);
}

void VMiniGameFacebookRankingItemRenderer::setData(Ref<Object> item)
{
    const auto* const place = dynamic_cast<const FacebookRankingItem*>(item.get());
    const auto person = place ? place->friend_ : nullptr;
    _picture->setFriend(person);
    _username->setText(person ? std::to_string(place->position) + ". " + person->firstName() : inviteText);
    _score->setVisible(bool(person));
    if (person)
        _score->setText(toText(place->score));
    layOut();
}

void VMiniGameFacebookRankingItemRenderer::setW(double w)
{
    InfiniteContainerItemButton::setW(w);
    layOut();
}

void VMiniGameFacebookRankingItemRenderer::setH(double h)
{
    InfiniteContainerItemButton::setH(h);
    layOut();
}

void VMiniGameFacebookRankingItemRenderer::layOut()
{
    if (!_score)
        return;
    if (w() < h()) {
        _username->setX(innerL());
        _username->setY(innerT());
        _username->setWidth(innerW());
        _picture->setX(half(w() - _picture->width()));
        _picture->setY(half(h() - _picture->height()));
        _score->setX(innerL());
        _score->setY(innerB() - _score->h());
        _score->setW(innerW());
        return;
    }
    _picture->setX(innerL());
    _picture->setY(half(h() - _picture->height()));
    const double left = _picture->x() + _picture->width() + spacing.gapH, room = std::max(1.0, innerR() - left);
    _username->setX(left);
    _username->setY(half(h() - _username->height() - _score->h()));
    _username->setWidth(room);
    _score->setX(left);
    _score->setY(_username->y() + _username->height());
    _score->setW(room);
}

}
