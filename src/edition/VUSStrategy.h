#pragma once

#include "edition/Forward.h"
#include "game/strategy/Strategy.h"
#include "game/strategy/VStrategy.h"

namespace edition {

// The line-up page with a tab for each formation. The bench only shows players whose post fits the formation.
class VUSStrategy : public VStrategy {
public:
    struct Data {
        IfGiven<int> tab {}; // index of the formation; 0 keeps the selected tab, which is at first the first one
        IfGiven<Ref<Team>> team {};
        IfGiven<std::vector<Ref<Strategy>>> strategies {}; // the formations
        // The posts that fit each formation, by its type, such as "A1".
        IfGiven<std::map<std::string, std::vector<std::string>>> postsPerBaseStrategy {};
        IfGiven<Fn<void(const Ref<Player>& player)>> selectPlayerFn {};
        // `type` is that of the shown formation. `player2` is null for a place without a player; USCTeam refuses
        // such a swap.
        IfGiven<Fn<void(const Ref<Player>& player1, const Ref<Player>& player2, const std::string& type)>>
            swapPlayersFn {};
        IfGiven<Action> advancedFn {}; // opens the page that edits the game plans
        IfGiven<Fn<bool()>> isPlayingFn {}; // whether the team plays a match, for which changes come too late
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override; // called before each reuse of the page; also forgets the selected tab

protected:
    void layOut(Room inner) override;
    void show() override; // fills the tabs, the field and the bench
    void swapPlayers(const Ref<Player>& player1, const Ref<Player>& player2) override;

private:
    std::vector<Ref<Strategy>> _strategies;
    std::map<std::string, std::vector<std::string>> _postsPerBaseStrategy;
    Fn<void(const Ref<Player>&, const Ref<Player>&, const std::string&)> _swapPlayersFn;
    Fn<bool()> _isPlayingFn;
    Ref<Strategy> _selected;

    Ref<InfiniteList> _tabs;
    Ref<Text> _note;
};

}
