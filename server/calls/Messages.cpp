#include "core/Lang.h"
#include "server/club/Dice.h"
#include "server/club/Names.h"
#include "server/competition/Fixtures.h"
#include "server/guild/Chat.h"
#include "server/guild/Guilds.h"
#include "server/office/Feats.h"
#include "server/office/Inbox.h"
#include "server/office/Office.h"

#include <algorithm>
#include <ranges>
#include <set>

namespace server {

constexpr double ANSWER_DELAY = 90 * Time::SECOND;
constexpr int TEXTS = 4, MOST_ANSWERS = 2, MOST_BREAKS = 30;

static Value load(Office& office) { return { { "list", office.inbox().read(office.now) } }; }

// Cleans the lines of a letter. Single empty lines stay, and line breaks as long as there aren't too many, so that no
// letter fills the inbox.
static std::string readableLetter(std::string_view written)
{
    std::string text;
    bool hasGap = false;
    int breaks = 0;
    for (const auto part : std::views::split(written, '\n')) {
        const auto line = readable(std::string_view(part.begin(), part.end()));
        if (!line.empty() && !text.empty())
            text += ++breaks > MOST_BREAKS ? " " : hasGap ? "\n\n" : "\n";
        text += line;
        hasGap = line.empty();
    }
    return text;
}

// Sends a letter to members of the same guild. A few clubs that nobody plays answer after a while.
static void send(Office& office, std::string written, const Value& teamIds)
{
    const auto guild = Guilds(office).own();
    const auto letter = [](const Value& club, std::string_view text) {
        return Value::record({ { "teamId", club["teamId"] }, { "teamName", club["name"] }, { "message", text } });
    };
    const auto message = readableLetter(written);
    if (message.empty())
        throw Refusal("message.empty");
    std::set<int> receivers;
    for (const auto& part : parts(teamIds))
        if (guild->memberOf(whole(part))) // some may have left meanwhile
            receivers.insert(whole(part));
    if (receivers.empty())
        throw Refusal("guild.notMember");
    // A letter to the whole guild names its writer, too.
    if (receivers.size() > 1)
        receivers.erase(office.club->teamId);
    std::vector<int> others;
    for (const int teamId : receivers) {
        Inbox(office.store(), teamId)
            .send("message", letter(office.describeBriefly(office.club->teamId), message), office.now);
        if (!office.isPlayed(teamId))
            others.push_back(teamId);
    }
    Dice dice(office.count("answers"));
    int text = dice.number(TEXTS); // each club takes the next text
    for (int left = MOST_ANSWERS; left > 0 && !others.empty(); --left) {
        const auto answer = office.texts().t("others.letter." + std::to_string(1 + text++ % TEXTS));
        const int teamId = dice.pick(others);
        std::erase(others, teamId);
        office.inbox().send("message", letter(office.describeBriefly(teamId), answer), office.now + ANSWER_DELAY);
    }
}

static Value listFeats(Office& office) { return { { "list", Feats(office).describe() } }; }

static Value claimFeat(Office& office, std::string type)
{
    const Value achievement = Feats(office).claim(type);
    return { { "achievement", achievement }, { "premium", office.gems() } };
}

// Returns how much the manager hasn't seen yet, for the badges of the game, and the balances that grow without him: by
// paydays and prizes, and by heals that his guild has given.
static Value poll(Office& office)
{
    int lines = 0;
    if (const auto guild = Guilds(office).of(office.club->teamId)) {
        Chat chat(office, *guild);
        lines = chat.countUnread();
        office.club->heals += chat.takeHeals(office.club->teamId);
    }
    const bool news = Fixtures(office).takeNews();
    const bool hasPaidSalaries = office.club->salariesCount > 0;
    return { { "matches", news }, { "clearTeam", news || hasPaidSalaries }, { "chats", lines },
        { "money", office.club->money }, { "heals", office.club->heals },
        { "messages", office.inbox().countUnread(office.now) }, { "achievements", Feats(office).countWaiting() } };
}

std::vector<Call> messageCalls()
{
    return {
        Office::call("GET", "/messages", load),
        Office::call("POST", "/messages", send, text("message", 4000, "letter"), several("teamIds")),
        Office::call("GET", "/achievements", listFeats),
        Office::call("POST", "/achievements", claimFeat, text("type")),
        Office::call("GET", "/polling", poll),
    };
}

}
