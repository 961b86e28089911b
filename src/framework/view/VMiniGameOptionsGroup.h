#pragma once

#include "framework/Forward.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/Layout.h"

namespace framework {

// A group of options. Each row has one control, or several that share its width.
class VMiniGameOptionsGroup : public Container {
public:
    // The dialog whose list contains this group. Set by its addGroup().
    VMiniGameOptionsDialog* dialog = nullptr;

    // Put a line or a title above the rows. Call only one of them, before adding rows.
    void addSeparator(Ref<DisplayObject> separator);
    void addTitle(Ref<Text> title);

    void addRow(Ref<Container> row);
    // Without `click`, the button keeps its own.
    void addOption(Ref<Button> button, Action click = nullptr);
    // Adds one row for all these controls.
    void addOptions(const std::vector<Ref<Container>>& controls);

    void setW(double w) override;

protected:
    void construct() override;

private:
    void layOut();
    static void divide(Container& row);

    Ref<DisplayObject> _separator;
    Ref<Text> _title;
    Container* _content = nullptr;
    std::optional<LayoutVertical> _layout;
    std::vector<Ref<Container>> _shared; // rows with several controls
};

}
