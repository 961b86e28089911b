#pragma once

#include "framework/MiniGameSound.h"
#include "game/Forward.h"

namespace game {

class CSound : public MiniGameSound {
public:
    using MiniGameSound::MiniGameSound;

    // Silent until the sounds are loaded.
    static inline bool ENABLED = false;
    // The ids of all.
    static std::vector<std::string> files();

    // What sounds during a match; null before init().
    Ref<SoundGroup> match;
    bool matchEnabled() const { return match->enabled(); }
    void setMatchEnabled(bool enabled);

    void init() override;
    void initDisplay() override;

    void click() { playClick(); }
    // Sounds when there is more of something than at the last call.
    void notification(const std::string& type, int value);
    void playNotification();
    void playMoney();
    void playWhoosh();
    void playAchievement();

    // The ambience of the map.
    void playNeighborhoodLoop();
    void stopNeighborhoodLoop();

    // "kickoff", "kick", "success", "fail" and "end"; one that sounds is not started again.
    void playMatchSound(std::string_view type);
    // From its start.
    void playCrowdLoop();

protected:
    void save() override;
    void playClick() override;

private:
    std::map<std::string, int> _counters;
};

}
