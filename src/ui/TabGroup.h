#pragma once

#include "core/Spacing.h"
#include "ui/Button.h"
#include "ui/Container.h"

namespace ui {

// Buttons of which at most one is selected. What it is derived for places them.
class TabGroup : public Container {
public:
    Signal<> signalTabChanged; // by a press, also of the selected one
    Spacing spacing;

    virtual void addTab(Ref<Button> tab);
    const std::vector<Ref<Button>>& tabs() const { return _tabs; }

    Button* selectedTab() const { return _selected.get(); }
    // -1 is none.
    int selectedIndex() const;
    void setSelectedIndex(int index);

private:
    void select(Ref<Button> tab);

    std::vector<Ref<Button>> _tabs;
    Ref<Button> _selected;
};

}
