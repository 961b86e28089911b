#pragma once

#include "framework/MiniGamePush.h"
#include "game/Forward.h"

namespace game {

// Schedules the notifications that the device shows while the game is closed.
class CPush : public MiniGamePush {
public:
    explicit CPush(MiniGame& root);

    // Also false until the member is loaded.
    bool enabled() const override;
    // Call this when the buildings' controller exists.
    void init();

    // Announces the first three league matches of the list that are to come, each C::PUSH_DELAY() before it starts, and
    // forgets those of former lists.
    void matches(const std::vector<Ref<Match>>& list);
    // Announces a league match of the club, C::PUSH_DELAY() before it starts.
    void match(const Match& match);
    // Announces the end of the manager's league, if that is less than four days away: one day before or, on the last
    // day, when it is over.
    void league(const League& league);
    // Announces the end of the club's training.
    void training(const Team& club);
    // Announces the end of a construction, however near.
    void building(const Building& building);

protected:
    void onEnabled() override;
    // Returns the type whose texts a notification uses: all matches share those of "league_match".
    std::string textsOf(const std::string& type) const override;

private:
    CMain& cmain() const;
    // Announces the construction that ends next, leaving out those that end within a quarter of an hour.
    void onBuildingUpdate();
    void sendMatch(const std::string& type, const Match& match);
};

}
