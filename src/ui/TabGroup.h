#pragma once

#include "core/Spacing.h"
#include "ui/Button.h"
#include "ui/Container.h"

namespace ui {

// Buttons of which at most one is selected. Subclasses arrange them.
class TabGroup : public Container {
public:
    Signal<> signalTabChanged; // a tab was pressed, even if it was selected already
    Spacing spacing; // around the tabs, and in Tabs also between them; set it before the size

    // Adds a button and replaces its `click`. Listen to signalTabChanged instead.
    virtual void addTab(Ref<Button> tab);
    const std::vector<Ref<Button>>& tabs() const { return _tabs; }

    Button* selectedTab() const { return _selected.get(); }
    // The index of the selected tab, or -1 if there is none.
    int selectedIndex() const;
    void setSelectedIndex(int index); // -1 selects none

private:
    void select(Ref<Button> tab);

    std::vector<Ref<Button>> _tabs;
    Ref<Button> _selected;
};

}
