#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/Action.h"
#include "ui/FiniteList.h"

namespace framework {

// A list of options, and below it the manager's id, which a tap copies.
class VMiniGameOptionsDialog : public VMiniGameDialog {
public:
    Ref<FiniteList> list;
    // Null until groupOf() creates them.
    Ref<VMiniGameOptionsGroup> saveGroup; // links the account to social networks and the like
    Ref<VMiniGameOptionsGroup> profileGroup;
    Ref<VMiniGameOptionsGroup> settingsGroup;
    Ref<VMiniGameOptionsGroup> supportGroup;
    Ref<VMiniGameOptionsGroup> legalGroup;
    Ref<VMiniGameOptionsGroup> testingGroup;
    Ref<Text> footer;
    std::string clipboard; // what a tap on the footer copies

    // The theme calls addList() and addFooter() once, before anything else is added.
    void addList(Ref<FiniteList> options) { list = put(std::move(options)); }
    // Without `click`, the button keeps its own.
    void addOption(Ref<Button> button, Action click = nullptr);
    // `enabled` tells whether the option is on; the toggle itself can always be used.
    void addOptionToggle(Ref<ButtonToggle> toggle, bool enabled, Fn<void(bool enabled)> change);
    void addGroup(Ref<VMiniGameOptionsGroup> group);
    // Returns one of the groups above, which is created on first use.
    VMiniGameOptionsGroup& groupOf(Ref<VMiniGameOptionsGroup>& group);
    void addFooter(Ref<Text> text);

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    void onFooter();
};

}
