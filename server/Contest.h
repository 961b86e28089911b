#pragma once

#include "server/Fixtures.h"
#include "server/Rotation.h"
#include "server/Scene.h"

#include <optional>
#include <vector>

namespace server {

// A match that has begun, as far as it has come. It is played anew from its seed each time somebody looks at it: only
// who plays for a club, and which attacks were chosen, is kept.
class Contest {
public:
    Contest(Office& office, const Fixture& match);

    bool isOver() const;
    // Of a match that is over.
    double endTime() const { return _moments.back().startTime + _moments.back().play.duration(); }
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
    Force force(bool dom) const;
    std::string gears(bool dom) const { return std::string(_kept[dom ? "dom" : "ext"]["gears"].text()); }
    // It changes the clubs that play in it.
    bool isSerious() const { return _match.type != Fixture::Friendly; }
    Value prepare(Club& club) const;
    Lineup firstLineup(bool dom) const;
    const Rotation& rotation(bool dom);
    Value describe(const Moment& moment);
    double pace(bool dom) const;
    void wearDown(Club& club, bool dom);
    Value rewardSide(bool dom, double visitors);

    Office& _office;
    const Fixture& _match;
    Value _kept; // by "dom" and "ext", and the chosen attacks by the numbers of their plays
    std::vector<Moment> _moments;
    bool _isEnded;
    std::optional<Rotation> _rotations[2];
};

}
