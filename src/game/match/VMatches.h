#pragma once

#include "game/view/VPage.h"

namespace game {

// A page with the schedule of a club, or with the matches that are being played.
class VMatches : public VPage {
public:
    using Matches = std::vector<Ref<Match>>;

    struct Data {
        IfGiven<Ref<Team>> team {}; // null for the manager's club
        IfGiven<bool> live {}; // true for a list of the matches that are being played, false for a schedule
        IfGiven<Matches> matches {}; // shown in this order; a schedule must be sorted by date
        IfGiven<Fn<void(const Ref<Match>&)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

    const Matches& matches() const { return _matches; }
    // Returns the matches with titles between them, which are matches without an id: one for each day with matches from
    // yesterday to the day after tomorrow, and outside these days one for each week of the league.
    static Matches addSeparators(const Matches& matches);
    // Takes the rows of addSeparators(). Returns the index of the first match that isn't finished, or else of the last
    // row; -1 without rows.
    static int centerIndex(const Matches& rows);
    // Gives the list this place. If its height changes, the row `next` stays in sight.
    static void fillAround(ListOf<Match>& list, const Rectangle& area, int next);

protected:
    void layOut(Room inner) override;

private:
    bool leagueInProgress() const; // whether a league match is still to come

    Ref<Team> _team;
    bool _live = false;
    Matches _matches;
    Fn<void(const Ref<Match>&)> _selectFn;
    Ref<Image> _television; // shown instead of an empty list of running matches
    Ref<Text> _none; // shown without matches
    Ref<Text> _leagueNote; // says that the manager's next league starts soon
    Ref<ListOf<Match>> _list;
};

}
