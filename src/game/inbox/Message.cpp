/*
 * Turns the data of a message into the text that the inbox shows. The type is part of the text's
 * key, so fromJSON() refines it for tournament rewards before text() looks the key up. text() adds
 * derived values, such as the price and the list from rewards(), as parameters for the
 * translation. A letter from another manager takes none of this and shows its own words.
 */
#include "game/inbox/Message.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/match/Match.h"
#include "game/player/Player.h"
#include "runtime/Text.h"

namespace game {

const Fields& Message::fields() const
{
    // Built at the first call and then shared by all messages.
    static const Fields fields {
        { "type", &Message::type },
        { "read", &Message::read },
        { "data", &Message::data },
        { "creationTime", &Message::creationTime },
    };
    return fields;
}

// The winner of a tournament gets a different text, and so does the winner of an early round, which has no reward.
void Message::fromJSON(const Value& json, const ModelProvider& provider)
{
    // Has to run first, as the checks below read the type and the data that it fills in.
    Model::fromJSON(json, provider);
    if (type != "tournament.rewards")
        return;
    // The step is checked before the rewards, so the winner keeps his own text even without money
    // or premium.
    if (data["step"].toNumber() == 1)
        type = "tournament.rewards2";
    else if (!data["money"] && !data["premium"])
        type = "tournament.next";
}

std::string Message::text() const
{
    if (type == "message")
        return LangUtils::titled(G::lang(), data["teamName"].toText(), data["message"].toText());
    const auto& lang = G::lang();
    const std::string country(data["country"].text());
    // Serves both "nextLevel" and "gear": a level of 3 gives "4".
    const auto next = [this] { return toText(data["level"].toNumber() + 1); };
    Value params = data;
    // The parameters are set whatever the type is; the text of each type decides which of them
    // appear.
    params.set("time", Player::timeString(data["time"].toNumber()));
    params.set("position", "#" + data["position"].toText());
    params.set("place", data["position"]); // without "#", for languages with another order
    params.set("nextLevel", next());
    params.set("age", C::PLAYER_MAX_AGE());
    params.set("rewards", rewards());
    params.set("gear", lang.t("gears.type." + data["type"].toText()) + " (" + next() + ")");
    // A value of 500 with a cashback of 50 gives 450. Without a cashback, 0 is subtracted.
    params.set("price", data["value"].toNumber() - data["cashback"].number(0));
    params.set("country", country.empty() ? "" : lang.t("lib.countries." + toLower(country)));
    // Messages with a rank have their texts under "message.ranked." instead of "message.type.",
    // and only these get the parameter "rank".
    if (!data.has("rank"))
        return lang.t("message.type." + type, params);
    params.set("rank", lang.t("hcup.rank." + data["rank"].toText()));
    return lang.t("message.ranked." + type, params);
}

std::string Message::rewards() const
{
    const auto& lang = G::lang();
    std::string list;
    const auto add = [&](const std::string& reward) { list += (list.empty() ? "" : ", ") + reward; };
    // The order of the keys here is the order of the rewards in the text. Money has its own
    // format, while the others are written as counts.
    for (const std::string key : { "premium", "money", "recruiterPoints", "heals", "fans" })
        if (data.has(key))
            add(key == "money" ? LangUtils::money(lang, data[key].toNumber())
                               : LangUtils::count(lang, "team.count." + key, data[key].toNumber()));
    if (data.has("playerPost"))
        add(lang.t("shop.premiumPack.rewards.playerPost", { { "post", C::postName(data["playerPost"].toText()) } }));
    for (const std::string key : { "leagueLevel", "attributes" })
        if (data.has(key))
            add(lang.t("shop.premiumPack.rewards." + key, { { "n", data[key] } }));
    return list;
}

std::string Message::getDate() const
{
    // This match serves only to format the time, so that dates look the same here as for matches.
    const auto date = make<Match>();
    date->startTime = creationTime;
    return date->getDateTime(true);
}

}
