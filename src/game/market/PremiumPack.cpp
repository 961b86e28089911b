/*
 * Reads a special offer and tells listeners only when it differs from the one already held. It
 * keeps the data as received beside the fields, because other code changes some fields afterwards.
 */
#include "game/market/PremiumPack.h"

#include "core/Fields.h"
#include "core/ObjectUtils.h"

#include <algorithm>

namespace game {

const Fields& PremiumPack::fields() const
{
    static const Fields fields {
        { "name", &PremiumPack::name, RESET_IF_MISSING },
        { "price", &PremiumPack::price, RESET_IF_MISSING },
        { "level", &PremiumPack::level, RESET_IF_MISSING },
        { "popup", &PremiumPack::popup, RESET_IF_MISSING },
        { "displayed", &PremiumPack::displayed, RESET_IF_MISSING },
        { "playerPost", &PremiumPack::playerPost, RESET_IF_MISSING },
        { "playerQuality", &PremiumPack::playerQuality, RESET_IF_MISSING },
        { "playerAge", &PremiumPack::playerAge, RESET_IF_MISSING },
        { "playerSalary", &PremiumPack::playerSalary, RESET_IF_MISSING },
        { "premium", &PremiumPack::premium, RESET_IF_MISSING },
        { "money", &PremiumPack::money, RESET_IF_MISSING },
        { "heals", &PremiumPack::heals, RESET_IF_MISSING },
        { "recruiterPoints", &PremiumPack::recruiterPoints, RESET_IF_MISSING },
        { "leagueLevel", &PremiumPack::leagueLevel, RESET_IF_MISSING },
        { "attributes", &PremiumPack::attributes, RESET_IF_MISSING },
    };
    return fields;
}

void PremiumPack::fromJSON(const Value& json, const ModelProvider& provider)
{
    // An entry is new only if it differs from both the field and the data last received. If
    // `displayed` came as false and the dialog has set it to true, reading false again still
    // matches `_offer`. Keys that aren't fields don't count.
    const auto isNew = [this](const Value::Entry& entry) {
        return fields().find(entry.key) && !ObjectUtils::equalLoosely(get(entry.key), entry.value)
            && !ObjectUtils::equalLoosely(_offer[entry.key], entry.value);
    };
    if (std::ranges::none_of(json.entries(), isNew))
        return;
    // The old item belongs to the old price, so it is cleared before the signal lets listeners
    // look at the offer.
    item = nullptr;
    index = 0;
    _offer = json;
    Model::fromJSON(json, provider);
    signalUpdated.dispatch();
}

}
