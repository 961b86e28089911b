#pragma once

#include "framework/view/VMiniGameDialog.h"
#include "ui/Action.h"
#include "ui/FiniteList.h"

namespace framework {

// A list of options over the manager's number, which a tap copies.
class VMiniGameOptionsDialog : public VMiniGameDialog {
public:
    Ref<FiniteList> list;
    // Those that have been added.
    Ref<VMiniGameOptionsGroup> saveGroup;
    Ref<VMiniGameOptionsGroup> profileGroup;
    Ref<VMiniGameOptionsGroup> settingsGroup;
    Ref<VMiniGameOptionsGroup> supportGroup;
    Ref<VMiniGameOptionsGroup> legalGroup;
    Ref<VMiniGameOptionsGroup> testingGroup;
    Ref<Text> footer;
    std::string clipboard;

    void addList(Ref<FiniteList> options) { list = put(std::move(options)); }
    void addOption(Ref<Button> button, Action click = nullptr);
    void addOptionToggle(Ref<ButtonToggle> toggle, bool enabled, Fn<void(bool enabled)> change);
    void addGroup(Ref<VMiniGameOptionsGroup> group);
    // Made by the first that has something to put into it.
    VMiniGameOptionsGroup& groupOf(Ref<VMiniGameOptionsGroup>& group);
    void addFooter(Ref<Text> text);

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    void onFooter();
};

}
