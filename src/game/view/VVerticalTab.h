#pragma once

#include "game/Forward.h"
#include "ui/InfiniteContainerItemButton.h"

namespace game {

// A tab in a column of them, with a tip that points at what it shows. Its item is a text in a box, or an Item.
class VVerticalTab : public InfiniteContainerItemButton {
public:
    struct Item : Object {
        explicit Item(std::string text_ = {}, bool enabled_ = true)
            : text(std::move(text_))
            , enabled(enabled_)
        {
        }

        std::string text;
        Fn<std::string()> textFn; // in place of the text, asked whenever the tab is filled
        bool enabled;
    };

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;
    void onStateChanged() override;

private:
    Image* _tip = nullptr;
};

}
