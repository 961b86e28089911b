/*
 * Answers questions about one chat message from its type, time and contributors. answered() builds
 * on heals() and hasContributed(), and canContribute() builds on answered(), so a change of
 * healsContributors affects all three.
 */
#include "game/guild/ChatMessage.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/team/Team.h"

#include <algorithm>

namespace game {

const Fields& ChatMessage::fields() const
{
    static const Fields fields {
        { "team", &ChatMessage::team },
        { "type", &ChatMessage::type },
        { "text", &ChatMessage::text },
        { "time", &ChatMessage::time },
    };
    return fields;
}

double ChatMessage::relativeTime() const { return time - TimeUtils::now(); }

bool ChatMessage::isEvent() const { return type == TYPE_JOIN || type == TYPE_LEAVE || type == TYPE_RIGHT; }

bool ChatMessage::hasContributed() const
{
    // Nulls are skipped here but counted by heals(), so padding can fill a request without marking
    // it as answered by the manager.
    return std::ranges::any_of(healsContributors, [](const auto& club) { return club && club->me; });
}

bool ChatMessage::answered() const
{
    return type == TYPE_HEALS && (heals() >= C::GUILD_MAX_HEALS() || hasContributed());
}

bool ChatMessage::canContribute() const { return type == TYPE_HEALS && !answered() && !(team && team->me); }

std::string ChatMessage::timeString(double relativeTime)
{
    static constexpr std::pair<double, const char*> UNITS[] { { C::DAY, "lib.time.d" }, { C::HOUR, "lib.time.h" },
        { C::MINUTE, "lib.time.m" } };
    // The largest unit that is exceeded wins: 90 minutes pass HOUR but not DAY, and floor(1.5)
    // gives 1 hour. A NaN time fails each comparison and yields an empty string.
    for (const auto& [duration, suffix] : UNITS)
        if (-relativeTime > duration)
            return G::lang().t(
                "lib.time.ago", { { "time", toText(std::floor(-relativeTime / duration)) + G::lang().t(suffix) } });
    return {};
}

}
