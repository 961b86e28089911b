#include "game/market/PremiumPack.h"

#include "core/Fields.h"
#include "core/ObjectUtils.h"

#include <algorithm>

namespace game {

const Fields& PremiumPack::fields() const
{
    static const Fields fields {
        { "name", &PremiumPack::name, WHILE_TOLD },
        { "price", &PremiumPack::price, WHILE_TOLD },
        { "level", &PremiumPack::level },
        { "popup", &PremiumPack::popup },
        { "displayed", &PremiumPack::displayed, WHILE_TOLD },
        { "playerPost", &PremiumPack::playerPost, WHILE_TOLD },
        { "playerQuality", &PremiumPack::playerQuality, WHILE_TOLD },
        { "playerAge", &PremiumPack::playerAge, WHILE_TOLD },
        { "premium", &PremiumPack::premium, WHILE_TOLD },
        { "money", &PremiumPack::money, WHILE_TOLD },
        { "heals", &PremiumPack::heals, WHILE_TOLD },
        { "recruiterPoints", &PremiumPack::recruiterPoints, WHILE_TOLD },
        { "leagueLevel", &PremiumPack::leagueLevel, WHILE_TOLD },
        { "attributes", &PremiumPack::attributes, WHILE_TOLD },
    };
    return fields;
}

void PremiumPack::fromJSON(const Value& json, const ModelProvider& provider)
{
    const auto isNew = [this](const Value::Entry& entry) {
        return fields().find(entry.key) && !ObjectUtils::equalLoosely(get(entry.key), entry.value)
            && !ObjectUtils::equalLoosely(_offer[entry.key], entry.value);
    };
    if (std::ranges::none_of(json.entries(), isNew))
        return;
    item = nullptr;
    index = 0;
    _offer = json;
    Model::fromJSON(json, provider);
    signalUpdated.dispatch();
}

}
