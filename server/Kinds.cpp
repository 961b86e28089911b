#include "server/Kinds.h"

#include "core/Fields.h"
#include "server/Club.h"
#include "server/Cups.h"
#include "server/Guilds.h"
#include "server/Knockout.h"
#include "server/League.h"
#include "server/Market.h"
#include "server/Wars.h"
#include "server/WorldCups.h"

#include <algorithm>
#include <stdexcept>

namespace server {

using core::ModelType;

// What earlier programs have kept, as in contents(). Add what is removed from a table of fields or from that of kinds:
// else the files that still have it would be taken for those of a newer program.
constexpr std::initializer_list<std::string_view> FORMER {};

std::span<const Kind> Kind::all()
{
    static const Kind kinds[] { // Members and their accounts
        { "member" }, { "code" }, { "device" }, { "pushToken" }, { "playstore" }, { "facebook" }, { "appleSignIn" },
        { "account" }, { "accountName" }, { "accountToken" }, { "friends" }, { "language" }, { "times" }, { "action" },
        { "answer" }, { "messages" }, { "payment" }, { "special" }, { "reports" },
        // Clubs
        { "club", &ModelType::of<Club>() }, { "clubBrief" }, { "clubName" }, { "owner" }, { "inbox" }, { "history" },
        { "promoted" }, { "formerLevels" }, { "levelClubs" }, { "fans" }, { "challenges" },
        { "auction", &ModelType::of<Offer>() }, { "pastAuction", &ModelType::of<Offer>() },
        { "auctionNotice", &ModelType::of<Notice>() }, { "gear", &ModelType::of<Offer>() },
        { "pastGear", &ModelType::of<Offer>() }, { "gearNotice", &ModelType::of<Notice>() },
        // Matches
        { "match", &ModelType::of<Fixture>() }, { "calendar" }, { "due" }, { "matchNews" }, { "contest" },
        { "contestPart" },
        // Competitions
        { "league", &ModelType::of<Season>() }, { "leagueOf" }, { "cup", &ModelType::of<Cup>() }, { "cupOf" },
        { "tournament", &ModelType::of<Bracket>() }, { "tournamentOf" }, { "tournamentCode" }, { "openTournament" },
        { "worldcup", &ModelType::of<WorldCup>() }, { "nation" }, { "nationOf" },
        // Guilds
        { "guild", &ModelType::of<Guild>() }, { "guildOf" }, { "guildName" }, { "chat" }, { "chatRead" },
        { "war", &ModelType::of<War>() }, { "warOf" },
        // All of them
        { "count" }, { "time" }, { CONTENTS }
    };
    return kinds;
}

const Kind& Kind::named(std::string_view name)
{
    const auto found = std::ranges::find(all(), name, &Kind::name);
    if (found == all().end())
        throw std::logic_error("Kind::all() lacks " + std::string(name) + ".");
    return *found;
}

static void tell(std::set<std::string, std::less<>>& contents, const std::string& name, const ModelType* type)
{
    if (!contents.insert(name).second || !type)
        return;
    for (const auto& field : type->create()->fields().all())
        if (field.uses & core::WRITTEN)
            tell(contents, name + "." + std::string(field.name), field.nested);
}

const std::set<std::string, std::less<>>& Kind::contents()
{
    static const auto contents = [] {
        std::set<std::string, std::less<>> known(FORMER.begin(), FORMER.end());
        for (const Kind& kind : Kind::all())
            tell(known, std::string(kind.name), kind.type);
        return known;
    }();
    return contents;
}

}
