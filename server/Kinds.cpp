/*
 * Builds the table of record kinds and, from it, the set of dotted names for what this program can
 * store. The table joins kinds that have a model class with plain ones, which have none. named()
 * searches the table, while contents() walks it and follows the written fields down into nested
 * models. Table and set are built at their first use and then shared unchanged.
 */
#include "server/store/Kinds.h"

#include "core/Fields.h"
#include "server/club/Club.h"
#include "server/competition/Challenge.h"
#include "server/competition/Cups.h"
#include "server/competition/Knockout.h"
#include "server/competition/League.h"
#include "server/competition/WorldCups.h"
#include "server/guild/Chat.h"
#include "server/guild/Guilds.h"
#include "server/guild/Wars.h"
#include "server/office/Market.h"

#include <algorithm>
#include <stdexcept>

namespace server {

using core::ModelType;

// Kinds and fields that only earlier programs stored, written as in contents(). When you remove a field or a kind, add
// it here. Otherwise existing files would seem to come from a newer program.
constexpr std::initializer_list<std::string_view> FORMER {};

// Kinds of plain data.
constexpr std::string_view PLAIN[] { "member", "code", "device", "pushToken", "playstore", "facebook", "appleSignIn",
    "account", "accountName", "accountToken", "friends", "language", "times", "action", "answer", "messages", "payment",
    "special", "specialPaidTime", "reports", "clubBrief", "clubName", "owner", "inbox", "history", "promoted",
    "formerLevels", "levelClubs", "fans", "calendar", "due", "matchNews", "contest", "contestPart", "leagueOf", "cupOf",
    "tournamentOf", "tournamentCode", "openTournament", "nation", "nationOf", "guildOf", "guildName", "chatRead",
    "warOf", "count", "time", Kind::CONTENTS };

std::span<const Kind> Kind::all()
{
    // Built once, also when several threads call at the same time. The vector is not changed
    // afterwards, so the span, and the references that named() returns, stay valid.
    static const auto kinds = [] {
        std::vector<Kind> known {
            { "club", &ModelType::of<Club>() },
            { "auction", &ModelType::of<Offer>() },
            { "pastAuction", &ModelType::of<Offer>() },
            { "auctionNotice", &ModelType::of<Notice>() },
            { "gear", &ModelType::of<Offer>() },
            { "pastGear", &ModelType::of<Offer>() },
            { "gearNotice", &ModelType::of<Notice>() },
            { "match", &ModelType::of<Fixture>() },
            { "league", &ModelType::of<Season>() },
            { "cup", &ModelType::of<Cup>() },
            { "tournament", &ModelType::of<Bracket>() },
            { "worldcup", &ModelType::of<WorldCup>() },
            { "guild", &ModelType::of<Guild>() },
            { "war", &ModelType::of<War>() },
            { "challenges", &ModelType::of<Challenge>() },
            { "chat", &ModelType::of<ChatRoom>() },
        };
        // These get a null type, so contents() lists their bare names and nothing below them.
        for (const auto plain : PLAIN)
            known.push_back({ plain });
        return known;
    }();
    return kinds;
}

const Kind& Kind::named(std::string_view name)
{
    // An unknown name is a mistake in the program and not in the data, hence the logic_error.
    const auto found = std::ranges::find(all(), name, &Kind::name);
    if (found == all().end())
        throw std::logic_error("Kind::all() lacks " + std::string(name) + ".");
    return *found;
}

static void addContents(std::set<std::string, std::less<>>& contents, const std::string& name, const ModelType* type)
{
    // A name that is there already ends the descent, so one that is still in use must not stand in
    // FORMER: the fields below it would be left out. The path grows with each level, so the models
    // have to nest to a finite depth.
    if (!contents.insert(name).second || !type)
        return;
    // An instance is made just to reach its virtual fields(). The table must not depend on that
    // instance's life, which is why Bracket, for one, keeps its own in a static. A written field
    // "players" of "club" gives "club.players", and its nested type goes on from there.
    for (const auto& field : type->create()->fields().all())
        if (field.options & core::WRITTEN)
            addContents(contents, name + "." + std::string(field.name), field.nested);
}

const std::set<std::string, std::less<>>& Kind::contents()
{
    static const auto contents = [] {
        std::set<std::string, std::less<>> known(FORMER.begin(), FORMER.end());
        for (const Kind& kind : Kind::all())
            addContents(known, std::string(kind.name), kind.type);
        return known;
    }();
    return contents;
}

}
