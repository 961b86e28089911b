#pragma once

#include "server/competition/Fixtures.h"
#include "server/field/Rotation.h"
#include "server/field/Scene.h"

#include <optional>
#include <vector>

namespace server {

// A match that has begun, up to the present moment. While it runs, only the state of both sides at the kick-off and the
// attacks that managers have chosen are stored: the plays are computed again from the seed each time.
class Contest {
public:
    // The first Contest of a match stores the state of both clubs, which must then be that at the kick-off.
    Contest(Office& office, const Fixture& match);

    bool isOver() const;
    // End of the match as things stand, in milliseconds since 1970. After choose(), a new Contest may have another
    // one.
    double endTime() const { return _endTime; }
    // For a finished match only: returns whether it can be shown as it was played. If its plays aren't stored, they
    // would come out differently with other rules.
    bool isAsPlayed() const;
    int score(bool dom) const; // without the points of the current play; final when the match is over

    Value phase(); // the match and its current play, with what is known of the next one
    Value phases(); // all plays so far
    // Chooses an attack for the next play. Only Contests made after that play it. Throws when that club has no choice
    // to make, as while a play goes on.
    void choose(int teamId, const Value& strategy);
    // Call this once, when the match has begun: players with a red card miss it, and may play in the next one.
    void serveCards();
    // Applies the match to the clubs that managers play: money, fans, injuries and so on. Call this once, when the
    // match is over. A friendly match changes nothing. Returns the fans, earnings and worn gear by "dom" and "ext".
    Value payOut();
    // Stores the plays in place of the state at the kick-off. Call this once, after payOut(), for a match in which a
    // manager took part.
    void savePlays();

    // Milliseconds from the end of a play to the start of the next one. With `hasChoice`, a manager may choose the next
    // attack, and gets more time.
    static double pause(const Play& play, const Play& next, bool hasChoice);
    // Plays an attack or a defence that a manager has drawn, and returns the play alone, in the form of phase().
    static Value rehearse(Office& office, Value strategy);

private:
    struct Moment {
        Play play;
        Play next;
        double startTime; // milliseconds since 1970
        double nextTime; // start of the next play
    };

    int teamId(bool dom) const { return dom ? _match.dom : _match.ext; }
    Value rivalPlans(bool dom) const; // game plans of a club that nobody plays
    Force force(bool dom) const; // strength, with the home advantage, and game plans
    const Value& side(bool dom) const { return _record[dom ? "dom" : "ext"]; }
    // Gear worn at the kick-off, such as "pads_2,helmet_1".
    std::string wornGears(bool dom) const { return std::string(side(dom)["gears"].text()); }
    // True when the match changes the clubs that play in it.
    bool isSerious() const { return _match.type != Fixture::Friendly; }
    // Returns a hash of how some sample matches go by these rules. Rules with another hash play differently. Earlier
    // servers stored the hash with each match, and no plays.
    static std::string fingerprint(const Rules& rules);
    bool prepare(); // adds to the record what it lacks, and returns whether it has changed
    Value prepareSide(bool dom) const; // the state of a club at the kick-off
    // How the side has played matches of this type, as other clubs have seen it; undefined if nobody plays the club.
    Value tendencies(bool dom) const;
    // Stores data just once for the many matches that share it, and returns its id for loadPart().
    Value savePart(const Value& part) const;
    Value loadPart(const Value& part) const;

    void save() const;
    void play();
    void loadPlays();
    Lineup firstLineup(bool dom) const;
    const Rotation& rotation(bool dom); // the side's lineup for each play so far
    Value describe(const Moment& moment);
    double pace(bool dom) const; // average pace that the side's game plans have set, from 0 to 1
    void wearDown(Club& club, bool dom); // applies the loss of energy, injuries and cards
    void recordTendencies(Club& club, bool dom) const;
    Value payOutSide(bool dom, double visitors); // `visitors` buy tickets from this side

    Office& _office;
    const Fixture& _match;
    // State at the kick-off by "dom" and "ext", and the chosen attacks by the numbers of their plays. After the match:
    // all plays in the form of pack(), and the lineup and the injury by "dom" and "ext".
    Value _record;
    bool _isKnown; // true when the state at the kick-off was stored by an earlier Contest, or needn't be
    std::vector<Moment> _moments;
    double _endTime = 0;
    bool _isLastPlay = false; // the current play is the last one of the match
    bool _kicksNext = false; // the next play is a kick, unless the manager chooses an attack
    std::optional<Rotation> _rotations[2];
};

}
