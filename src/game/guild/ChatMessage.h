#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Numbers.h"
#include "runtime/Signal.h"

namespace game {

// A message in the guild's chat.
class ChatMessage : public Model {
public:
    static constexpr auto TYPE_JOIN = "join";
    static constexpr auto TYPE_LEAVE = "leave";
    static constexpr auto TYPE_RIGHT = "right";
    static constexpr auto TYPE_MATCH = "match";
    static constexpr auto TYPE_HEALS = "heals";

    Ref<Team> team; // the author's club
    std::string type; // empty for a plain text
    std::string text;
    double time = NAN; // milliseconds since 1970
    Ref<Match> match; // the shared match
    // The clubs that have answered a request for heals. Nulls fill up a request that a newer one has replaced.
    std::vector<Ref<Team>> healsContributors;

    Signal<> signalUpdated;

    double relativeTime() const; // milliseconds from now, negative for the past
    bool isEvent() const; // whether the message reports a change in the guild
    int heals() const { return int(healsContributors.size()); }
    bool hasContributed() const; // whether the manager's club has sent heals
    bool canContribute() const; // whether the manager's club can send a heal
    bool answered() const; // whether a request for heals is full or the manager has answered it
    double answeredTime = NAN; // when `answered` became true while the message was visible

    // Returns how long ago something was, given as a negative time. Empty for the last minute.
    static std::string timeString(double relativeTime);

    const Fields& fields() const override;
};

}
