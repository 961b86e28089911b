#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"

namespace game {

// A tile for one part of a club's special offer, as it is when the tile is created. All parts but the payment are
// marked as free.
class VPremiumPackItem : public Container {
public:
    // `type` is "payment" for the store's item, or the name of an extra: "player", "money" and so on.
    VPremiumPackItem(std::string type, const Team& team, double width, double height);

private:
    struct Part;
    static Part partOf(const std::string& type, const PremiumPack& pack);

    Ref<Text> addText(const std::string& text, Color color);
    // Adds the card of an example player, which ends above `bottom`.
    void addPlayer(const PremiumPack& pack, double bottom);
};

}
