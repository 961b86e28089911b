/*
 * Tests sounds decoded from an embedded MP3. The fixture moves time by advancing the loop, so the
 * end of a sound can be pinned down to milliseconds without waiting, while the tests without it
 * use the real clock. Volume, device and audio driver belong to the whole process, so a test that
 * depends on the volume sets it first. An end is observed through the channel's signal, which
 * stays silent when a sound is stopped.
 */
#include "runtime/sound/Sound.h"
#include "runtime/DataError.h"
#include "runtime/Loop.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <functional>
#include <thread>

using namespace runtime;

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wc23-extensions"
// A sound of half a second.
static constexpr unsigned char BEEP[] {
#embed "data/beep.mp3"
};
#pragma clang diagnostic pop

struct SoundTest : testing::Test {
    Clock clock { 0 };
    Loop loop { clock };
    Scope scope;
    Ref<Sound> sound = Sound::decode(BEEP);
    int ended = 0;

    Ref<SoundChannel> play(Millis start = 0ms, int repeats = 0)
    {
        auto channel = sound->play(start, repeats);
        channel->signalCompleted.listen(scope, [this] { ++ended; });
        return channel;
    }
};

TEST_F(SoundTest, EndsWhenItsTimeHasPassed)
{
    // MP3 encoders pad the sound, so its length is only roughly half a second. The steps below use
    // the measured length.
    EXPECT_NEAR(sound->length().count(), 500, 150);
    const Millis length = sound->length();
    const auto channel = play();
    loop.advance(length - 10ms);
    EXPECT_TRUE(channel->playing());
    loop.advance(20ms);
    EXPECT_FALSE(channel->playing());
    EXPECT_EQ(ended, 1);

    // Each repetition starts at the given position.
    play(length - 100ms, 2);
    // One play and two repetitions of the last 100 ms take 300 ms, so the end lies between 290 and
    // 310.
    loop.advance(290ms);
    EXPECT_EQ(ended, 1);
    loop.advance(20ms);
    EXPECT_EQ(ended, 2);
    // No channel is returned when the start is already at the end.
    EXPECT_FALSE(sound->play(length));
}

TEST_F(SoundTest, PlaysForEverUntilItIsStopped)
{
    // The greatest int as the number of repetitions must not overflow when the end is calculated.
    const auto channel = play(0ms, 2147483647);
    loop.advance(10s);
    EXPECT_TRUE(channel->playing());
    channel->stop();
    loop.advance(1s);
    EXPECT_FALSE(channel->playing());
    EXPECT_EQ(ended, 0);
}

TEST(Sound, PlaysInRealTimeAlsoWithoutADevice)
{
    Clock clock;
    Loop loop(clock);
    const auto sound = Sound::decode(BEEP);
    // A hundred long sounds already play, so the last one must end on time even when many compete
    // and the volume is 0.
    for (int i = 0; i < 100; ++i)
        sound->play(0ms, 1000, 0.5);
    Sound::setVolumeOfAll(0);
    Scope scope;
    const auto last = sound->play(sound->length() - 50ms);
    last->signalCompleted.listen(scope, [&] { loop.quit(); });
    // Returns only through quit(), so the test would hang if the last sound never signalled its
    // end.
    loop.run();
    EXPECT_FALSE(last->playing());
}

// An open device wakes the processor all the time. Sounds that went on unheard go on when they are heard again.
TEST(Sound, OpensTheDeviceOnlyWhileItIsHeard)
{
    const auto waitFor = [](auto&& done) {
        // Waits at most 1000 * 20 ms, or 20 seconds. The device is opened and closed in the
        // background, so its state is polled.
        for (int tries = 0; tries < 1000 && !done(); ++tries)
            std::this_thread::sleep_for(20ms);
        return done();
    };
    // Mix_QuerySpec returns 0 while no device is open.
    const auto isOpen = [] { return Mix_QuerySpec(nullptr, nullptr, nullptr) > 0; };
    const auto plays = [&] { return isOpen() && Mix_Playing(-1) > 0; };
    Clock clock;
    Loop loop(clock);
    Sound::setVolumeOfAll(1);
    Sound::decode(BEEP)->play(0ms, 1000);
    EXPECT_TRUE(waitFor(plays));
    Sound::setVolumeOfAll(0);
    EXPECT_TRUE(waitFor(std::not_fn(isOpen)));
    Sound::setVolumeOfAll(0);
    Sound::decode(BEEP)->play(0ms, 1000, 0); // as all sounds that are switched off
    std::this_thread::sleep_for(100ms);
    EXPECT_FALSE(isOpen());
    // The library chooses its driver anew.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    // SDL reads this variable when audio is initialized, which is why audio was shut down first.
    // Playing must start even though SDL has no driver of this name.
    setenv("SDL_AUDIODRIVER", "unknown", 1);
    Sound::setVolumeOfAll(1);
    EXPECT_TRUE(waitFor(plays));
}

TEST(Sound, RefusesDataThatIsNoSound)
{
    const std::vector<std::uint8_t> noise(5000, 7), none;
    EXPECT_THROW(Sound::decode(noise), DataError);
    EXPECT_THROW(Sound::decode(none), DataError);
    EXPECT_THROW(Sound::decode(std::vector<std::uint8_t>(40 << 20)), DataError);
    // Many hours of silence in a small file. Its first frame claims that only one follows.
    std::vector<std::uint8_t> endless { 0xff, 0xe3, 0x18, 0xc4, 0, 0, 0, 0, 0, 0, 0, 0, 0, 'X', 'i', 'n', 'g', 0, 0, 0,
        1, 0, 0, 0, 1 };
    endless.resize(72);
    const std::span frame = std::span(BEEP).last(216);
    // The copies add 21.6 MB, well below the 40 MiB that are refused above, so here the playing
    // time is what counts.
    for (int i = 0; i < 100'000; ++i)
        endless.insert(endless.end(), frame.begin(), frame.end());
    EXPECT_THROW(Sound::decode(endless), DataError);
}

TEST(Sound, IgnoresATitleThatClaimsToBeLongerThanTheFile)
{
    std::vector<std::uint8_t> titled(std::begin(BEEP), std::end(BEEP));
    const auto title = std::string_view(reinterpret_cast<const char*>(BEEP), sizeof BEEP).find("TIT2");
    // In an ID3 tag the size follows the four letters of the frame's name, and this is its highest
    // byte.
    titled[title + 4] = 0x7f;
    EXPECT_EQ(Sound::decode(titled)->length(), Sound::decode(BEEP)->length());
}
