#include "game/inbox/VMessages.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"

namespace game {

void VMessages::init()
{
    VPage::init();
    title->setVisible(false);
    auto& theme = G::theme();
    _none = theme.createTextWhite();
    _none->setText(G::lang().t("message.none"));
    addChild(_none);
    _list = make<InfiniteDynamicList>([this](const Ref<Object>&) { return &_rows; });
    _list->scrollingX = false;
    _list->signalClick.listen(life(), [this] {
        const auto item = _list->selectedItem();
        if (!item)
            return;
        const Ref<Message> message = static_cast<Message*>(item.get());
        message->read = true;
        _list->updateItem(item);
        if (_selectFn)
            _selectFn(message);
    });
    addChild(_list);
    _readAll = theme.createButtonMain(G::lang().t("message.action.markAllAsRead"));
    _readAll->setW(Theme::buttonLargeW);
    addButton(_readAll);
}

void VMessages::setup(const Data& data)
{
    data.messages.applyTo(_messages);
    data.selectFn.applyTo(_selectFn);
    data.readAllFn.applyTo(_readAll->click);
    update();
}

void VMessages::update()
{
    _none->setVisible(_messages.empty());
    _list->setItems(_messages);
}

void VMessages::resize(double width, double height)
{
    VPage::resize(width, height);
    _none->setX(innerL());
    _none->setY(innerT());
    _none->setWidth(innerW());
    _list->setX(innerL());
    _list->setY(innerT());
    _list->resize(innerW(), innerH());
}

}
