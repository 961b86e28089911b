#pragma once

#include "game/player/VPlayerPost.h"
#include "game/view/VItem.h"

namespace game {

// Base of rows that show a player. Subclasses add columns.
class VPlayerItem : public VItem {
public:
    void setW(double w) override;

    Ref<Player> player; // set by setPlayer()

    static const char* moralIcon(double moral); // `moral` is from 0 to 100
    // Returns the nearest percentage. Salaries are whole numbers, so a player's morale is often a little lower than
    // what the manager has chosen.
    static std::string moralText(double moral);
    // Formats a gain per hour, such as "+4.5/h".
    static std::string perHour(double amount);
    static std::string qualityText(const Player& player);
    // Returns the energy in percent or, for an injured player, the time until he is healthy.
    static std::string energyText(const Player& player);

protected:
    static std::string ageText(const Player& player);
    static const char* energyIcon(const Player& player);
    static std::string percent(double value); // 50 gives "50%", and NaN "?"
    static constexpr Column<Player> AGE { "player.carac.age", 150, ageText };
    // Players have the icon of energyIcon(), and the title has none. "icon_energy" only makes it a column with icons.
    static constexpr Column<Player> ENERGY { "player.carac.energy", 150, energyText, "icon_energy", energyIcon };

    void construct() override;
    // Shows the player's post, name and quality, or titles if he is null. Subclasses fill their own columns.
    void setPlayer(Ref<Player> shown);

    VPlayerPost* _post = nullptr;
    Text* _name = nullptr;
    Image* _warning = nullptr; // shown if the player retires at the end of the season
    IconLabel* _quality = nullptr;

private:
    void showTitles();
    void showPlayer();
};

}
