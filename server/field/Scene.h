#pragma once

#include "server/field/Game.h"
#include "server/field/Lineup.h"

#include <array>
#include <vector>

namespace server {

// Describes a play in the format of the game: where everybody moves until the ball is dead.
//
// `attacks` stands for the side that has the ball at the start of the play, and `slot` for a player's place in the
// formation. Places are in yards, times in milliseconds.
class Scene {
public:
    Scene(const Play& play, const Lineup& dom, const Lineup& ext);

    const Value& phase() const { return _phase; }
    // Returns the formation of the side with the ball, or of its opponent if `attacks` is false.
    static std::string formationOf(const Play& play, bool attacks);

private:
    static constexpr int PLAYERS = 11;
    struct Spot {
        double x = 0;
        double y = 0;
    };
    struct Actor {
        Spot place {}; // where the player is now
        Spot start {};
        Value actions = Value::list(); // his moves so far
        double waited = 0; // time since his last move
    };
    using Team = std::array<Actor, PLAYERS>;
    using Sure = std::vector<std::pair<Actor*, Spot>>; // players, and the spots that they surely reach
    enum Stage { Holding, Flying, Running }; // what happens to the ball

    bool isReturned() const { return _play.kind == Play::KickOff || _play.kind == Play::Punt; }
    // Returns the place `yards` ahead of the line and `y` from the left side line, as seen by the side with the ball.
    Spot ahead(double yards, double y) const;
    // Returns the end of an attacker's drawn way, or a place about halfway.
    Spot wayOf(int slot, bool whole) const;
    // Returns where the receiver of a pass turns, and where he gets the ball after that time: on his drawn way, or
    // nearer to the straight way ahead if he can't run so far.
    std::pair<Spot, Spot> routeOf(int receiver, double time) const;

    void lineUp();
    // The centre gives the ball to that player. Those in `sure` reach their spots after Play::holding.
    void snap(int to, const Sure& sure = {});
    void showRun();
    void showSack();
    void showPass();
    void showKick();
    // Moves the player with the ball to the spot `to` in that time. There an opponent stops him unless he scores:
    // the one in the place `tackler`, or else the nearest one.
    void showEnd(bool attacks, int carrier, Spot to, double time, int tackler = -1);

    // Moves all players for that time. Those in `sure` reach their spots, unless nobody could run so fast, and the
    // others go where they help their side.
    void beat(Stage stage, double time, Spot ball, const Sure& sure = {});
    void help(Stage stage, bool attacks, int slot, Spot ball, double time);
    void move(Actor& actor, Spot to, double time, double speed); // as far as the speed allows, in yards per second
    // Returns where the player is after `time` when he runs evenly to the spot `to`, and needs `after` for the rest.
    static Spot onWay(const Actor& actor, Spot to, double time, double after);
    static double distance(Spot one, Spot other);
    int nearestSlot(bool attacks, Spot spot) const;

    // These add to the way of the ball, and move nobody: a player has it for that time, on his way to the place where
    // he is now, or it flies to a spot.
    void carry(bool attacks, int slot, double time);
    // During a flight, the ball belongs to the side that had it last.
    void fly(const char* type, Spot to, double time);
    // Adds a comment about one player, or about two if `other` isn't -1: his teammate in a pass, else an opponent.
    void comment(std::string_view type, bool attacks, int slot, int other = -1);
    // Returns the type with the number of one of its wordings, such as "run.2", or the type alone for the first.
    std::string wordingOf(std::string_view type, int playerId) const;
    int idOf(bool attacks, int slot) const; // id of a player
    Value describe(bool attacks) const;

    Team& team(bool attacks) { return attacks ? _attack : _defence; }
    const Team& team(bool attacks) const { return attacks ? _attack : _defence; }

    const Play& _play;
    const Lineup& _attackers;
    const Lineup& _defenders;
    const std::string _attackType;
    const std::string _defenceType;
    Team _attack;
    Team _defence;
    double _time = Play::WALK_ON; // since the players began to walk to their places
    int _scorer = 0; // slot of the player, of either side, who is named at the end of the play
    Value _ball = Value::list(); // the way of the ball
    Value _comments = Value::list();
    Value _phase;
};

}
