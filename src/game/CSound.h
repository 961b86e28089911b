#pragma once

#include "framework/MiniGameSound.h"
#include "game/Forward.h"

namespace game {

class CSound : public MiniGameSound {
public:
    using MiniGameSound::MiniGameSound;

    // Set when the configuration has sounds. Otherwise nothing is played.
    static inline bool ENABLED = false;
    // Returns the ids of all sounds.
    static std::vector<std::string> files();

    // The sounds of a match. Null before init().
    Ref<SoundGroup> match;
    bool matchEnabled() const { return match->enabled(); }
    void setMatchEnabled(bool enabled);

    void init() override;
    void initDisplay() override;

    void click() { playClick(); }
    // Plays a sound if `value` is larger than at the last call for this type. The first call plays none.
    void notification(const std::string& type, int value);
    void playNotification();
    void playMoney();
    void playWhoosh();
    void playAchievement();

    // The ambient sound of the stadium map.
    void playNeighborhoodLoop();
    void stopNeighborhoodLoop();

    // Plays "kickoff", "kick", "success", "fail" or "end", unless that sound still plays.
    void playMatchSound(std::string_view type);
    // Plays the sound of the crowd from its start.
    void playCrowdLoop();

protected:
    void playClick() override;

private:
    std::map<std::string, int> _counters; // last value of notification() by type
};

}
