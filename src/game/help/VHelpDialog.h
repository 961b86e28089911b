#pragma once

#include "game/view/VDialog.h"
#include "ui/FiniteList.h"

namespace game {

class VHelpItem;

// A topic of the help. All texts are given by their keys.
struct HelpTopic {
    struct Group {
        std::string title; // a group without a title isn't shown
        std::vector<std::string> fields; // titles of the entries; "help." and the same key give their texts
    };
    IfGiven<std::string> type {}; // shown in the title, after "Help"
    IfGiven<std::vector<Group>> groups {};
    IfGiven<int> tab {}; // index of the group that shows first
    // Values for the placeholders in the texts.
    IfGiven<Value> translationVars {};
    IfGiven<Action> summaryFn {}; // opens the list of all topics
    IfGiven<bool> loadImages {}; // whether to load the atlas with pictures of entries
};

// Shows a topic of the help, with a tab for each group of entries.
class VHelpDialog : public VDialog {
public:
    VHelpDialog() { classNames.push_back("help"); }

    void init() override;
    void setup(const HelpTopic& data);

protected:
    void layOut(Room inner) override;

private:
    void showFields();

    std::vector<HelpTopic::Group> _groups;
    Value _translationVars;

    Ref<InfiniteList> _tabs;
    Ref<Image> _separator;
    Ref<FiniteList> _rows;
    std::vector<Ref<VHelpItem>> _fields;
    Ref<Button> _summary;
};

}
