/*
 * A pressable list row whose caption is the text that labelOf() makes of its item, so that
 * setData() is enough to reuse it for another.
 */
#pragma once

#include "ui/Button.h"
#include "ui/InfiniteContainer.h"

namespace ui {

// A row that can be pressed.
class InfiniteContainerItemButton : public Button, public IInfiniteContainerItem {
public:
    using Button::Button;

    LabelProvider labelProvider;

    void setList(InfiniteContainer& list) override { _list = &list; }
    void setData(Ref<Object> item) override { setTextLabel(labelOf(item, labelProvider)); }

protected:
    InfiniteContainer* list() const { return _list; }

private:
    InfiniteContainer* _list = nullptr;
};

}
