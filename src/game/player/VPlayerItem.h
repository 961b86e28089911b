#pragma once

#include "game/player/VPlayerPost.h"
#include "game/view/VItem.h"

namespace game {

// The base of rows that show a player. Subclasses show more of it, in columns.
class VPlayerItem : public VItem {
public:
    void setW(double w) override;

    // Null for the titles of the columns.
    Ref<Player> player;

    static const char* moralIcon(double moral);
    // What he gains: +4.5/h.
    static std::string perHour(double amount);
    static std::string qualityText(const Player& player);
    // Of an injured one how long that lasts.
    static std::string energyText(const Player& player);

protected:
    static std::string ageText(const Player& player);
    static const char* energyIcon(const Player& player);
    static std::string percent(double value);
    static constexpr Column<Player> AGE { "player.carac.age", 150, ageText };
    static constexpr Column<Player> ENERGY { "player.carac.energy", 150, energyText, "icon_energy", energyIcon };

    void construct() override;
    void setPlayer(Ref<Player> shown);

    VPlayerPost* _post = nullptr;
    Text* _name = nullptr;
    Image* _warning = nullptr; // he stops at the end of the season
    IconLabel* _quality = nullptr;

private:
    void showTitles();
    void showPlayer();
};

}
