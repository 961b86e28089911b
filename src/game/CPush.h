#pragma once

#include "framework/MiniGamePush.h"
#include "game/Forward.h"

namespace game {

// Tells the manager of what happens in his club while he is away.
class CPush : public MiniGamePush {
public:
    explicit CPush(MiniGame& root);

    // Once the buildings' controller is there.
    void init();

    // The next league matches, from the first list that has any.
    void matches(const std::vector<Ref<Match>>& list);
    // The end of the manager's own.
    void league(const League& league);
    // The end of the club's training.
    void training(const Team& club);

protected:
    void onEnabled() override;
    std::string textsOf(const std::string& type) const override;

private:
    CMain& cmain() const;
    // The next construction that ends.
    void onBuildingUpdate();

    bool _matchesPushed = false;
};

}
