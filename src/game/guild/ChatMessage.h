#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// A line of the guild's chat.
class ChatMessage : public Model {
public:
    static constexpr auto TYPE_JOIN = "join";
    static constexpr auto TYPE_LEAVE = "leave";
    static constexpr auto TYPE_RIGHT = "right";
    static constexpr auto TYPE_MATCH = "match";
    static constexpr auto TYPE_HEALS = "heals";

    Ref<Team> team; // that wrote it
    std::string type; // empty for a plain line
    std::string text;
    double time = NAN;
    Ref<Match> match; // that it shares
    std::vector<Ref<Team>> healsContributors; // to the heals that it asks for

    Signal<> signalUpdated;

    double relativeTime() const;
    bool isEvent() const; // of the guild
    int heals() const { return int(healsContributors.size()); }
    bool hasContributed() const; // the manager's club
    bool canContribute() const;
    bool answered() const; // a request that the manager has given to, or that is full
    double answeredTime = NAN; // when he saw that happen

    // How long ago, with less than 0 for the past; empty for the last minute.
    static std::string timeString(double relativeTime);

    const Fields& fields() const override;
};

}
