#pragma once

#include "game/view/VDialog.h"
#include "ui/FiniteList.h"

namespace game {

class VHelpItem;

// The help on one topic: a tab for each group of entries. All texts are given by their keys.
class VHelpDialog : public VDialog {
public:
    struct Group {
        std::string title;
        std::vector<std::string> fields;
    };
    struct Data {
        Given<std::string> type {};
        Given<std::vector<Group>> groups {};
        Given<int> tab {};
        // For what the texts leave open.
        Given<Value> translationVars {};
        Given<Action> summaryFn {};
        Given<bool> loadImages {};
    };

    // Opens it on a topic. Its button leads to all of them.
    static Promise<> show(Data topic);

    VHelpDialog() { classNames.push_back("help"); }

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void showFields();

    std::string _type;
    std::vector<Group> _groups;
    int _tab = 0;
    Value _translationVars;
    bool _loadImages = false;

    Ref<InfiniteList> _tabs;
    Ref<Image> _separator;
    Ref<FiniteList> _rows;
    std::vector<Ref<VHelpItem>> _fields;
    Ref<Button> _summary;
};

}
