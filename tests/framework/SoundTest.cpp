/*
 * Plays a short beep in a running game to check how sounds are started, delayed and stopped. The
 * fixture writes the bytes into the asset folder before start() and then loads them, so each test
 * begins with "beep" ready. The tests reach it by that name and advance program.loop to let time
 * pass.
 */
#include "TestGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameSound.h"

namespace {

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wc23-extensions"
constexpr unsigned char BEEP[] {
#embed "../runtime/data/beep.mp3"
};
#pragma clang diagnostic pop

struct SoundTest : GameTest {
    SoundTest()
    {
        program.files.install().file("assets/sounds/beep.mp3").write(BEEP);
        start();
        const auto loaded = game().assets->loadSound("beep");
        program.loop.advance(100ms);
        EXPECT_TRUE(loaded.resolved()) << loaded.failure().toString();
    }
    SoundGroup& fx() { return *game().sounds->fx; }
};

}

TEST_F(SoundTest, StoppingANameStopsAllItsSounds)
{
    const auto first = fx().loop("beep"), second = fx().loop("beep");
    fx().stop("beep");
    EXPECT_FALSE(first->playing() || second->playing());

    const auto music = fx().loop("beep");
    game().sounds->setFxEnabled(false);
    EXPECT_FALSE(music->playing());
    // While sounds are off, the sound plays on unheard.
    EXPECT_TRUE(fx().play("beep")->playing());
    EXPECT_TRUE(fx().isPlaying("beep"));
}

TEST_F(SoundTest, ASwitchWhileMutedLeavesTheOthersAsTheyWere)
{
    auto& sounds = *game().sounds;
    sounds.mute();
    sounds.setFxEnabled(true);
    sounds.unmute();
    // The switch set in between must not replace what unmute() brings back for the other group.
    EXPECT_TRUE(sounds.fxEnabled() && sounds.bgEnabled());
}

TEST_F(SoundTest, AnEffectWaitsForItsDelayAndItsInterval)
{
    SoundEffect effect { .name = "beep", .delay = 500ms, .interval = 2s };
    effect.setLooping();
    game().sounds->playFx(effect);
    program.loop.advance(400ms);
    EXPECT_FALSE(fx().isPlaying("beep"));
    program.loop.advance(200ms);
    EXPECT_TRUE(fx().isPlaying("beep"));

    effect.delay = 0ms;
    program.loop.advance(1s);
    game().sounds->playFx(effect);
    // This playFx came 1.1 s after the sound was due, within the interval of 2 s, so it starts
    // nothing. The next one comes at 2.1 s and starts the sound afresh, which sets the time back
    // to 0.
    EXPECT_GE(fx().getTimeSince("beep"), 1s);
    program.loop.advance(1s);
    game().sounds->playFx(effect);
    EXPECT_EQ(fx().getTimeSince("beep"), 0ms);
}

TEST_F(SoundTest, AnEffectIsStoppedByItsList)
{
    const SoundEffect beep { .name = "beep" };
    const auto list = make<SoundEffectList>(std::vector { beep, SoundEffect { .name = "kick" } }, true);
    EXPECT_EQ(getFiles({ "end", beep, list }), (std::vector<std::string> { "end", "beep", "beep", "kick" }));
    list->setDelay(1s)->setVolume(0.5);
    EXPECT_EQ(list->pick()->delay, 1s);
    // The list holds a copy of beep, so the delay set on the list does not hold back this one.
    game().sounds->playFx(beep);
    game().sounds->stopFx(list);
    EXPECT_FALSE(fx().isPlaying("beep"));
}

TEST_F(SoundTest, ASoundCanBeLoadedAndPlayed)
{
    program.files.install().file("assets/sounds/end.mp3").write(BEEP);
    fx().loadAndLoop("end");
    // There is no such file, and the failed load must leave the other sound playing.
    fx().loadAndLoop("missing");
    program.loop.advance(100ms);
    EXPECT_TRUE(fx().isPlaying("end"));
}

TEST_F(SoundTest, AnOrderedListPlaysItsSoundsInTurn)
{
    const auto list
        = make<SoundEffectList>(std::vector<SoundEffect> { { .name = "a" }, { .name = "b" }, { .name = "c" } }, true);
    std::string picked;
    for (int i = 0; i < 4; ++i)
        picked += list->pick()->name;
    // The first pick gives the second sound, and after the last comes the first again.
    EXPECT_EQ(picked, "bcab");
}
