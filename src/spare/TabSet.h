#pragma once

#include "spare/Forward.h"
#include "ui/Layout.h"
#include "ui/TabGroup.h"

namespace spare {

// Tabs in a row or a column.
class TabSet : public TabGroup {
public:
    // `resizeTabs` sets both of the fields below.
    explicit TabSet(bool horizontal = false, double gap = 0, bool resizeTabs = false);

    // True to resize the tabs with the set, in this direction. Tabs that are added later keep their size until the set
    // is resized again.
    bool resizeTabsH;
    bool resizeTabsV;
    // Other children, such as a line between two tabs, can be added; the layout places them at its next update.
    LayoutLine& layout() const { return *_layout; }

    void addTab(Ref<Button> tab) override;
    void setW(double w) override;
    void setH(double h) override;

private:
    double share(double room) const;

    bool _horizontal;
    std::unique_ptr<LayoutLine> _layout;
};

}
