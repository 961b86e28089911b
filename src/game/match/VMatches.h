#pragma once

#include "game/view/VPage.h"

namespace game {

// The schedule of a club, or the matches that are being played.
class VMatches : public VPage {
public:
    using Matches = std::vector<Ref<Match>>;

    struct Data {
        Given<Ref<Team>> team {}; // null for the manager's own
        Given<bool> live {};
        Given<Matches> matches {}; // by date
        Given<Fn<void(const Ref<Match>&)>> selectFn {};
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

    // With a title before the first match of a day that is near, and of each league week after those.
    static Matches addSeparators(const Matches& matches);
    // The next match to be played, else the last row.
    static int centerIndex(const Matches& rows);

protected:
    void layOut(Room inner) override;

private:
    bool leagueInProgress() const;

    Ref<Team> _team;
    bool _live = false;
    Matches _matches;
    Fn<void(const Ref<Match>&)> _selectFn;
    Ref<Image> _television; // without live matches
    Ref<Text> _none;
    Ref<Text> _leagueNote;
    Ref<ListOf<Match>> _list;
};

}
