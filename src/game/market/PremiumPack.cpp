#include "game/market/PremiumPack.h"

#include "core/Fields.h"
#include "core/ObjectUtils.h"
#include "services/payment/PaymentItem.h"

#include <algorithm>

namespace game {

const Fields& PremiumPack::fields() const
{
    static const Fields fields {
        { "name", &PremiumPack::name },
        { "price", &PremiumPack::price },
        { "level", &PremiumPack::level },
        { "popup", &PremiumPack::popup },
        { "displayed", &PremiumPack::displayed },
        { "playerPost", &PremiumPack::playerPost },
        { "playerQuality", &PremiumPack::playerQuality },
        { "playerAge", &PremiumPack::playerAge },
        { "premium", &PremiumPack::premium },
        { "money", &PremiumPack::money },
        { "heals", &PremiumPack::heals },
        { "recruiterPoints", &PremiumPack::recruiterPoints },
        { "leagueLevel", &PremiumPack::leagueLevel },
        { "attributes", &PremiumPack::attributes },
    };
    return fields;
}

void PremiumPack::reset()
{
    name.clear();
    price.clear();
    item = nullptr;
    index = 0;
    displayed = false;
    playerPost.clear();
    playerQuality = playerAge = NAN;
    premium = money = heals = recruiterPoints = leagueLevel = attributes = 0;
}

void PremiumPack::fromJSON(const Value& json, const ModelProvider& provider)
{
    const auto isNew = [this](const Value::Entry& entry) {
        return fields().find(entry.key) && !ObjectUtils::equalLoosely(get(entry.key), entry.value)
            && !ObjectUtils::equalLoosely(_offer[entry.key], entry.value);
    };
    if (std::ranges::none_of(json.entries(), isNew))
        return;
    reset();
    _offer = json;
    Model::fromJSON(json, provider);
    signalUpdated.dispatch();
}

}
