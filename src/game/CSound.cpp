/*
 * Plays the effects of the game from a table of constants that pair the id of a sound with its
 * volume. The methods only choose an effect and a group: the sounds of a match, with its crowd, go
 * through `match`, the others through the inherited `fx`, so match sounds can be switched by
 * themselves. init() must run before the methods that use `match`, since it creates that group.
 */
#include "game/CSound.h"

#include "game/building/VBuilding.h"
#include "game/challenge/VChallenge.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "game/tutorial/VAdvice.h"
#include "game/view/VItem.h"

namespace game {

namespace {

    struct Effect {
        const char* id;
        double volume = 1;

        void play(const Ref<SoundGroup>& group) const
        {
            if (CSound::ENABLED)
                group->play(id, volume);
        }
        // Does nothing while the sound plays, so repeated calls don't restart it.
        void loop(const Ref<SoundGroup>& group) const
        {
            if (CSound::ENABLED && !group->isPlaying(id))
                group->loop(id, volume);
        }
    };

    constexpr Effect CLICK { "click_050148855" };
    constexpr Effect NOTIFICATION { "notification_034968799" };
    constexpr Effect COINS { "money_008729240", 0.5 };
    constexpr Effect NEIGHBORHOOD { "neighborhood_042956163", 0.4 };
    constexpr Effect WHOOSH { "whoosh_006225252" };
    constexpr Effect ACHIEVEMENT { "achievement_063464915", 0.5 };
    constexpr Effect MATCH_CROWD { "match_crowd_008730351", 0.3 };
    constexpr std::pair<std::string_view, Effect> MATCH[] {
        { "kickoff", { "match_start_008902846", 0.5 } },
        { "kick", { "match_kick_042234227", 0.4 } },
        { "success", { "match_success_049590628", 0.7 } },
        { "fail", { "match_fail_011758137", 0.5 } },
        { "end", { "match_end_008902769", 0.5 } },
    };

}

std::vector<std::string> CSound::files()
{
    std::vector<std::string> ids;
    // These effects are listed by hand, unlike those of MATCH: a new constant must be added here,
    // or its id is missing from the result.
    for (const auto& effect : { CLICK, NOTIFICATION, COINS, NEIGHBORHOOD, WHOOSH, ACHIEVEMENT, MATCH_CROWD })
        ids.emplace_back(effect.id);
    for (const auto& [type, effect] : MATCH)
        ids.emplace_back(effect.id);
    return ids;
}

void CSound::init()
{
    MiniGameSound::init();
    match = createGroup("fxMatch");
}

void CSound::initDisplay()
{
    MiniGameSound::initDisplay();
    registerClickClass<VItem>();
    registerClickClass<VBuilding>();
    registerClickClass<VChallenge>();
    registerClickClass<VPlayerStrategyItem>();
    registerClickClass<VAdvice>();
}

void CSound::setMatchEnabled(bool enabled) { change(*match, "fxMatch", enabled); }

void CSound::notification(const std::string& type, int value)
{
    // A new type is stored with `value` itself, so the comparison finds no increase. Lower values
    // are stored, too: of 3, 5, 2 and 4, the sound plays for 5 and 4.
    const auto [known, isNew] = _counters.try_emplace(type, value);
    if (std::exchange(known->second, value) < value)
        playNotification();
}

void CSound::playClick() { CLICK.play(fx); }
void CSound::playNotification() { NOTIFICATION.play(fx); }
void CSound::playMoney() { COINS.play(fx); }
void CSound::playWhoosh() { WHOOSH.play(fx); }
void CSound::playAchievement() { ACHIEVEMENT.play(fx); }

void CSound::playNeighborhoodLoop() { NEIGHBORHOOD.loop(fx); }
void CSound::stopNeighborhoodLoop() { fx->stop(NEIGHBORHOOD.id); }

void CSound::playMatchSound(std::string_view type)
{
    for (const auto& [name, effect] : MATCH)
        if (name == type && !match->isPlaying(effect.id))
            effect.play(match);
}

void CSound::playCrowdLoop()
{
    // Without this, loop() would do nothing while the crowd is still heard.
    match->stop(MATCH_CROWD.id);
    MATCH_CROWD.loop(match);
}

}
