/*
 * Declares a list row whose three columns are defined once, in a static table for all rows.
 */
#pragma once

#include "game/country/VFlag.h"
#include "game/view/VItem.h"
#include "game/worldcup/WorldCupAuction.h"

namespace game {

// A row for the auction of a national team.
class VWorldCupAuctionItem : public RowOf<WorldCupAuction, VItem> {
public:
    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<WorldCupAuction>& auction) override;

private:
    static const Column<WorldCupAuction> COLUMNS[3];

    // Null until construct() has run, which must come before setW() and show().
    VFlag* _flag = nullptr;
    Text* _name = nullptr;
};

}
