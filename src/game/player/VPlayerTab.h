#pragma once

#include "game/Forward.h"
#include "game/view/VVerticalTab.h"
#include "ui/ListOf.h"

namespace game {

// A tab of the player dialog. It shows a list of figures or, without figures, a panel.
struct PlayerTab : Object {
    explicit PlayerTab(std::string text_, bool enabled_ = true)
        : text(std::move(text_))
        , enabled(enabled_)
    {
    }

    std::string text;
    Fn<std::string()> textFn; // if set, gives the text each time the tab is shown
    bool enabled;
    std::vector<Ref<PlayerCarac>> caracs;
    Container* content = nullptr;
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
