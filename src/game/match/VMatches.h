#pragma once

#include "game/view/VPage.h"

namespace game {

// A page with the schedule of a club, or with the matches that are being played.
class VMatches : public VPage {
public:
    using Matches = std::vector<Ref<Match>>;

    struct Data {
        Given<Ref<Team>> team {}; // null for the manager's club
        Given<bool> live {};
        Given<Matches> matches {}; // sorted by date
        Given<Fn<void(const Ref<Match>&)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

    // Adds a title before the first match of each day from yesterday to the day after tomorrow, and of each other week
    // of the league.
    static Matches addSeparators(const Matches& matches);
    // Returns the index of the first match that isn't finished, or else of the last row; -1 without rows.
    static int centerIndex(const Matches& rows);

protected:
    void layOut(Room inner) override;

private:
    bool leagueInProgress() const;

    Ref<Team> _team;
    bool _live = false;
    Matches _matches;
    Fn<void(const Ref<Match>&)> _selectFn;
    Ref<Image> _television; // shown if no match is being played
    Ref<Text> _none;
    Ref<Text> _leagueNote;
    Ref<ListOf<Match>> _list;
};

}
