#include "core/Lang.h"
#include "server/Chat.h"
#include "server/Dice.h"
#include "server/Feats.h"
#include "server/Fixtures.h"
#include "server/Guilds.h"
#include "server/Inbox.h"
#include "server/Office.h"

#include <algorithm>
#include <set>

namespace server {

constexpr double ANSWER_DELAY = 90000;
constexpr int ANSWERS = 4;

static Value load(Office& office, const Value&)
{
    return { { "list", Inbox(office.store(), office.club->teamId).read(office.now) } };
}

// To members of the same guild. Clubs that nobody plays answer after a while.
static Value send(Office& office, const Value& fields)
{
    const auto guild = Guilds(office).own();
    const auto letter = [](const Value& club, std::string_view text) {
        return Value::record({ { "teamId", club["teamId"] }, { "teamName", club["name"] }, { "message", text } });
    };
    const int own = office.club->teamId;
    std::set<int> receivers;
    for (const auto& part : parts(fields["teamIds"]))
        receivers.insert(whole(part));
    for (const int teamId : receivers) {
        if (!guild->memberOf(teamId))
            throw Refusal("guild.notMember");
        Inbox(office.store(), teamId)
            .send("message", letter(office.describeBriefly(own), fields["message"].text()), office.now);
        if (office.isPlayed(teamId))
            continue;
        Dice dice(office.count("answers"));
        const auto answer = office.texts().t("others.letter." + std::to_string(1 + dice.number(ANSWERS)));
        Inbox(office.store(), own)
            .send("message", letter(office.describeBriefly(teamId), answer), office.now + ANSWER_DELAY);
    }
    return Value::record();
}

static Value listFeats(Office& office, const Value&) { return { { "list", Feats(office).describe() } }; }

static Value claimFeat(Office& office, const Value& fields)
{
    const Value achievement = Feats(office).claim(fields["type"].text());
    return { { "achievement", achievement }, { "premium", office.gems() } };
}

// What is new.
static Value poll(Office& office, const Value&)
{
    const auto guild = Guilds(office).of(office.club->teamId);
    const bool news = Fixtures(office).hasNews();
    const bool hasPaidSalaries = office.club->salariesCount > 0;
    return { { "matches", news }, { "clearTeam", news || hasPaidSalaries },
        { "chats", guild ? Chat(office, *guild).countUnread() : 0 },
        { "messages", Inbox(office.store(), office.club->teamId).countUnread(office.now) },
        { "achievements", Feats(office).countWaiting() } };
}

std::span<const Call> messageCalls()
{
    static const Call CALLS[] {
        { "GET", "/messages", Office::call(load) },
        { "POST", "/messages", Office::call(send) },
        { "GET", "/achievements", Office::call(listFeats) },
        { "POST", "/achievements", Office::call(claimFeat) },
        { "GET", "/polling", Office::call(poll) },
    };
    return CALLS;
}

}
