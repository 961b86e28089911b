#pragma once

#include "game/strategy/StrategyGroup.h"
#include "game/view/VPage.h"
#include "ui/Action.h"

#include <array>

namespace game {

class VStrategyDetails;
class VStrategySettings;

// The game plans of the club, the plays of one of them, and of these one, or the settings of the plan.
class VStrategyAdvanced : public VPage {
public:
    static inline int SETTINGS_INDEX = 1; // the place of the settings among the plays; they aren't there below 0

    using Groups = std::vector<Ref<StrategyGroup>>;
    using GroupFn = Fn<void(const Ref<StrategyGroup>& group)>;
    using StrategyFn = Fn<void(const Ref<Strategy>& strategy)>;
    struct Data {
        Given<Groups> groups {};
        Given<Ref<StrategyGroup>> selectedGroup {};
        Given<Action> createGroupFn {};
        Given<GroupFn> createStrategyFn {};
        Given<Fn<void(const Ref<Strategy>& strategy, bool enabled)>> checkStrategyFn {};
        Given<StrategyFn> deleteStrategyFn {};
        Given<GroupFn> deleteGroupFn {};
        Given<StrategyFn> editStrategyFn {};
        Given<StrategyFn> cloneStrategyFn {};
        Given<GroupFn> resetFn {};
        Given<GroupFn> saveFn {};
        Given<Action> helpFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override { setup({}); }
    void afterHide() override;
    // The plans with changed settings.
    void save();

    const Ref<Button>& helpButton() const { return _help; }

protected:
    void layOut(Room inner) override;

private:
    void selectGroup();
    void showStrategies();
    void showSelected();
    bool canDelete(const Strategy& play) const;
    void tapStrategy();
    void showAllEnabled();
    void enableAll();
    void placeEnableAll();

    Groups _groups;
    Ref<StrategyGroup> _selectedGroup;
    std::vector<Ref<Strategy>> _strategies; // with the settings; null makes a new one
    int _selectedStrategyIndex = 0;
    Action _createGroupFn;
    GroupFn _createStrategyFn;
    Fn<void(const Ref<Strategy>&, bool)> _checkStrategyFn;
    GroupFn _saveFn;
    Handle _onGroup;
    Handle _onPlays;

    Ref<Text> _groupsTitle;
    Ref<InfiniteList> _groupList;
    Ref<Text> _strategiesTitle;
    Ref<InfiniteList> _strategyList;
    Ref<TouchListener> _press; // where a tap on a play began
    Ref<ButtonToggle> _enableAll;
    std::array<Ref<Image>, 2> _separators;
    Ref<VStrategySettings> _settings;
    Ref<VStrategyDetails> _details;
    Ref<Button> _help;
};

}
