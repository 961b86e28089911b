/*
 * Adds the auction's own fields to those of Auction and builds the translated name of the country.
 */
#include "game/worldcup/WorldCupAuction.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "game/G.h"
#include "runtime/Text.h"

namespace game {

const Fields& WorldCupAuction::fields() const
{
    static const Fields fields { Auction::fields(),
        {
            { "auctionId", &WorldCupAuction::auctionId },
            { "country", &WorldCupAuction::country },
            { "quality", &WorldCupAuction::quality },
        } };
    return fields;
}

// The keys are in lower case: a country "FR" is looked up as "lib.countries.fr".
std::string WorldCupAuction::name() const { return G::lang().t("lib.countries." + toLower(country)); }

}
