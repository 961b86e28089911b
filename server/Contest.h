#pragma once

#include "server/Fixtures.h"
#include "server/Rotation.h"
#include "server/Scene.h"

#include <optional>
#include <vector>

namespace server {

// A match that has begun, as far as it has come. It is played anew from its seed each time somebody looks at it: only
// how both sides were at the kick-off, and which attacks were chosen, is kept.
class Contest {
public:
    // Played clubs must be as they are at the kick-off when this is the first look.
    Contest(Office& office, const Fixture& match);

    bool isOver() const;
    // As it stands: attacks that are chosen may change it.
    double endTime() const { return _endTime; }
    // Of a match that is over: it can be shown as it was. Other rules would tell another story.
    bool isAsPlayed() const;
    int score(bool dom) const;

    // The play that goes on, with what is known of the next one; and all of them.
    Value phase();
    Value phases();
    // An attack for the next play. Throws when it is not for that club to choose.
    void choose(int teamId, const Value& strategy);
    // Gives both clubs what the match has brought, and tells it by "dom" and "ext".
    Value reward();

    // How long the next play waits after that one, where its attack is for a manager to choose or not.
    static double pause(const Play& play, const Play& next, bool isChosen);
    // What matches come to by these rules, as one text: another one when any of it changes.
    static std::string trial(const Rules& rules);
    // An attack or a defence that a manager has drawn.
    static Value rehearse(Office& office, const Value& strategy);

private:
    struct Moment {
        Play play;
        Play next;
        double startTime;
        double nextTime;
    };

    int teamId(bool dom) const { return dom ? _match.dom : _match.ext; }
    Value rivalPlans(bool dom) const; // where nobody plays the club
    Force force(bool dom) const;
    const Value& side(bool dom) const { return _kept[dom ? "dom" : "ext"]; }
    std::string gears(bool dom) const { return std::string(side(dom)["gears"].text()); }
    // It changes the clubs that play in it.
    bool isSerious() const { return _match.type != Fixture::Friendly; }
    bool prepare();
    Value prepareSide(bool dom) const;
    // How the side has played in such matches, as others have seen it.
    Value tendencies(bool dom) const;
    Value share(const Value& part) const;
    Value shared(const Value& part) const;
    void save() const;
    Lineup firstLineup(bool dom) const;
    const Rotation& rotation(bool dom);
    Value describe(const Moment& moment);
    double pace(bool dom) const;
    void wearDown(Club& club, bool dom);
    void showTendencies(Club& club, bool dom) const;
    Value rewardSide(bool dom, double visitors);

    Office& _office;
    const Fixture& _match;
    Value _kept; // by "dom" and "ext", and the chosen attacks by the numbers of their plays
    bool _isKnown; // what it is played from
    std::vector<Moment> _moments;
    double _endTime = 0;
    bool _isEnded = false; // the last whistle was blown
    std::optional<Rotation> _rotations[2];
};

}
