#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"

namespace game {

// One part of a special offer, as a tile: what it brings, and that it is free on top of the first.
class VPremiumPackItem : public Container {
public:
    // "payment" is what is paid for.
    VPremiumPackItem(std::string type, const Team& team, double width, double height);

private:
    struct Part;
    static Part partOf(const std::string& type, const PremiumPack& pack);

    Ref<Text> addText(const std::string& text, Color color);
    void addPlayer(const PremiumPack& pack, double bottom);
};

}
