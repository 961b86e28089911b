#pragma once

#include "game/match/VComparisonItem.h"
#include "game/view/VPage.h"
#include "ui/Action.h"

namespace game {

class VFlag;
class VMatchResult;

// The page of one match: the clubs, the score, the timeline and the statistics. Before the match is played, the page
// compares the clubs.
class VMatchSummary : public VPage {
public:
    struct Data {
        IfGiven<Ref<Match>> match {};
        IfGiven<Ref<StatisticMatch>> stats {}; // null until the match is played
        IfGiven<Action> showFn {}; // null if the match can't be watched any more
        IfGiven<Fn<void(Ref<Player>)>> selectPlayerFn {};
        IfGiven<Fn<void(Ref<Team>)>> selectTeamFn {};
        IfGiven<Action> shareFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override;
    void cleanup() override;

protected:
    using Figures = std::vector<VComparisonItem::Figure>;

    void layOut(Room inner) override;
    // The figures of clubs and players. Those here serve other sports; American football has its own in
    // VUSMatchSummary.
    virtual Figures getStatistics(const StatisticMatch& stats) const;
    virtual InfiniteContainer::RowFactory playerRows() const;

    // Both are shown in percent.
    static VComparisonItem::Figure possession(const StatisticMatch& stats);
    static VComparisonItem::Figure passSuccess(const StatisticMatch& stats);

    template <class Team, class Value>
    static VComparisonItem::Figure compare(const char* title, const Team& dom, const Team& ext, Value value)
    {
        return { titleOf(title), double(std::invoke(value, dom)), double(std::invoke(value, ext)) };
    }
    static std::string titleOf(const char* title); // text with the key "match.statistics." + title

private:
    enum class View { Timeline, Statistics, Home, Away, Teams };

    void addTeams();
    void addViews();
    void addButtons();
    Ref<Button> addViewButton(const char* title, View view);
    void show(View view);
    void showPlayers(bool home);
    void showMatch();
    std::string gain() const;
    void updateWatchButton();
    void countDown();

    Ref<Match> _match;
    Ref<StatisticMatch> _stats;
    Fn<void(Ref<Player>)> _selectPlayerFn;
    Fn<void(Ref<Team>)> _selectTeamFn;
    View _view = View::Teams;

    Ref<Button> _home;
    Ref<Button> _away;
    VFlag* _homeFlag = nullptr;
    VFlag* _awayFlag = nullptr;
    Ref<VMatchResult> _result;
    Ref<Text> _date;
    Image* _band = nullptr; // background of `_gain`
    Ref<Text> _gain;
    Ref<ListOf<StatisticEvent>> _timeline;
    Ref<ListOf<VComparisonItem::Item, InfiniteTiledList>> _figures;
    Ref<VGearsList> _gears; // gear of the club whose players are shown
    Ref<ListOf<StatisticPlayer>> _players;
    Ref<VTeamComparison> _comparison;
    std::map<View, Ref<Button>> _viewButtons;
    Ref<Button> _share;
    Ref<Button> _live; // to watch the match while it runs
    Ref<Button> _replay; // to watch the match afterwards; shown but disabled before it
    Ref<FrameListener> _frames;
    Handle _onMatch;
    Handle _kickOff;
};

}
