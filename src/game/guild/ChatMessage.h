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

    Ref<Team> team; // the author's club, or the one that an event is about
    std::string type; // empty for a plain text
    std::string text; // for some types data, such as a match in JSON
    double time = NAN; // milliseconds since 1970
    Ref<Match> match; // the shared match
    // The clubs that have answered a request for heals. Nulls fill up a request that a newer one has replaced.
    std::vector<Ref<Team>> healsContributors;

    Signal<> signalUpdated; // sent by CChat when it has changed healsContributors

    double relativeTime() const; // milliseconds from now, negative for the past
    bool isEvent() const; // whether the message reports a change in the guild
    int heals() const { return int(healsContributors.size()); }
    bool hasContributed() const; // whether the manager's club has sent heals
    bool canContribute() const; // whether the manager may answer this request; he may have no heals, though
    bool answered() const; // whether a request for heals is full or the manager has answered it
    // When answered() became true, in milliseconds since 1970. NaN if the message wasn't visible then.
    double answeredTime = NAN;

    // Returns how long ago something was, given as a negative time. Empty for the last minute.
    static std::string timeString(double relativeTime);

    const Fields& fields() const override; // not used for loading: CChat reads the messages itself
};

}
