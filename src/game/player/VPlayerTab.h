#pragma once

#include "game/Forward.h"
#include "game/view/VVerticalTab.h"
#include "ui/ListOf.h"

namespace game {

// A tab of the player dialog.
struct PlayerTab : Object {
    explicit PlayerTab(std::string text_, bool enabled_ = true)
        : text(std::move(text_))
        , enabled(enabled_)
    {
    }

    std::string text;
    Fn<std::string()> textFn; // if set, gives the text each time the tab is shown
    bool enabled;
    Container* content = nullptr; // the part of the dialog that the tab shows
    std::vector<Ref<PlayerCarac>> caracs; // the figures in `content`, if that is a list of figures
};

class VPlayerTab : public RowOf<PlayerTab, VVerticalTab> {
protected:
    void show(const Ref<PlayerTab>& tab) override
    {
        VVerticalTab::setData(tab);
        setTextLabel(tab->textFn ? tab->textFn() : tab->text);
        setEnabled(tab->enabled);
    }
};

}
