/*
 * Reads chat items from the server's data and turns them into text. Times arrive relative to now
 * and are stored as a date, so an item's age grows without updates. Events build a language key
 * from type(), which guild events derive from the received type and the rank in `m`.
 */
#include "society/chat/MiniGameChatItem.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "runtime/Numbers.h"
#include "society/SocietyGame.h"
#include "society/guild/MiniGameGuild.h"

#include <algorithm>

namespace society {

constexpr double DAY = Millis(24h).count();
constexpr auto RIGHTS = "guild.rights";

// The signs are opposite: right after setT(-5000), t() returns 5000. Without a date, it is NaN.
double MiniGameChatItem::t() const { return TimeUtils::now() - date; }
void MiniGameChatItem::setT(double fromNow) { date = TimeUtils::now() + fromNow; }

std::string MiniGameChatItem::getTitle(const SocietyGame&) const
{
    // Counts 24 hours, not calendar days: at 10:00, an item from 23:00 the evening before still
    // shows only its time.
    return pseudo + " " + TimeUtils::date(date, t() < DAY ? "H:i" : "d/m/Y H:i");
}

const Fields& MiniGameChatItem::fields() const
{
    // Short and long keys fill the same members. The type is read with receivedType(), so a
    // derived one such as "guild.kick" isn't written out.
    static const Fields fields {
        { "id", &MiniGameChatItem::id },
        { "id2", &MiniGameChatItem::id2 },
        { "i", &MiniGameChatItem::memberId },
        { "memberId", &MiniGameChatItem::memberId },
        { "p", &MiniGameChatItem::pseudo },
        { "pseudo", &MiniGameChatItem::pseudo },
        { "m", &MiniGameChatItem::m },
        { "t", &MiniGameChatItem::t, &MiniGameChatItem::setT },
        { "type", &MiniGameChatItem::receivedType, &MiniGameChatItem::setType },
    };
    return fields;
}

std::string MiniGameChatMessage::getText(const SocietyGame&) const
{
    return StringUtils::truncate(m.isNothing() ? "" : m.toText(), MAX_MESSAGE_LENGTH);
}

static std::string textOfEvent(const SocietyGame& game, const std::string& type, const Value& params)
{
    return game.lang.t("lib.chat.events." + type, params);
}

std::string MiniGameChatEvent::getText(const SocietyGame& game) const
{
    auto params = Value::record({ { "member", pseudo } });
    if (m)
        params.set("value", m);
    return textOfEvent(game, type(), params);
}

int MiniGameChatEventGuild::rights() const
{
    return m.has("rights") ? std::clamp(toInt(m["rights"].toNumber()), MiniGameGuildMember::RIGHTS_NONE,
                                 int(MiniGameGuildMember::RIGHTS_CHIEF))
                           : 0;
}

std::string MiniGameChatEventGuild::type() const
{
    const auto& received = receivedType();
    // Losing all rights means leaving the guild, which has a text of its own. type() then differs
    // from RIGHTS, so getText() adds no title.
    return received == RIGHTS && rights() == MiniGameGuildMember::RIGHTS_NONE ? "guild.kick" : received;
}

std::string MiniGameChatEventGuild::getText(const SocietyGame& game) const
{
    auto params = Value::record({ { "member", pseudo } });
    if (m["pseudo"])
        params.set("target", m["pseudo"]);
    if (type() == RIGHTS)
        params.set("title", game.lang.t("lib.guilds.rights." + std::to_string(rights())));
    return textOfEvent(game, type(), params);
}

}
