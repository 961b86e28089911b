#pragma once

#include "game/strategy/StrategyGroup.h"
#include "game/view/VPage.h"
#include "ui/Action.h"

#include <array>

namespace game {

class VStrategyDetails;
class VStrategySettings;

// The page with the club's game plans, the plays of the selected plan, and the selected play or the plan's settings.
class VStrategyAdvanced : public VPage {
public:
    static inline int SETTINGS_INDEX = 1; // position of the settings among the plays; negative to leave them out

    using Groups = std::vector<Ref<StrategyGroup>>;
    using GroupFn = Fn<void(const Ref<StrategyGroup>& group)>;
    using StrategyFn = Fn<void(const Ref<Strategy>& strategy)>;
    struct Data {
        IfGiven<Groups> groups {};
        // If it isn't one of `groups`, the enabled plan is selected, or else the first.
        IfGiven<Ref<StrategyGroup>> selectedGroup {};
        IfGiven<Action> createGroupFn {};
        IfGiven<GroupFn> createStrategyFn {};
        IfGiven<Fn<void(const Ref<Strategy>& strategy, bool enabled)>> checkStrategyFn {};
        IfGiven<StrategyFn> deleteStrategyFn {};
        IfGiven<GroupFn> deleteGroupFn {};
        IfGiven<StrategyFn> editStrategyFn {};
        IfGiven<StrategyFn> cloneStrategyFn {};
        IfGiven<GroupFn> resetFn {}; // gives the plan the standard settings
        IfGiven<GroupFn> saveFn {};
        IfGiven<Action> helpFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({}); }
    void afterHide() override;
    // Saves the plans whose settings have changed.
    void save();

    const Ref<Button>& helpButton() const { return _help; }

protected:
    void layOut(Room inner) override;

private:
    void selectGroup();
    void showStrategies();
    void showSelected();
    // Returns whether the play can be deleted or, given the settings, the whole plan.
    bool canDelete(const Strategy& play) const;
    // A tap on the checkbox enables or disables the play, and the selection stays.
    void tapStrategy();
    void showAllEnabled(); // checks the box below the plays if all are enabled
    void enableAll(); // or disables all, as that box says
    void placeEnableAll();

    Groups _groups;
    Ref<StrategyGroup> _selectedGroup;
    std::vector<Ref<Strategy>> _strategies; // items of the list, with the settings; null creates a new play
    int _selectedStrategyIndex = 0;
    Action _createGroupFn;
    GroupFn _createStrategyFn;
    Fn<void(const Ref<Strategy>&, bool)> _checkStrategyFn;
    GroupFn _saveFn;
    Handle _onGroup;
    Handle _refresh; // delayed call that shows the plays of a changed plan
    Handle _saving; // delayed call that saves changed settings

    Ref<Text> _groupsTitle;
    Ref<InfiniteList> _groupList;
    Ref<Text> _strategiesTitle;
    Ref<InfiniteList> _strategyList;
    Ref<TouchListener> _press; // tells where a tap on a play began
    Ref<ButtonToggle> _enableAll;
    std::array<Ref<Image>, 2> _separators;
    Ref<VStrategySettings> _settings;
    Ref<VStrategyDetails> _details;
    Ref<Button> _help;
};

}
