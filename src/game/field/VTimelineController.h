#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"
#include "ui/Slider.h"

namespace game {

// The controls of a replay: a button to play and pause, a slider and the speed.
class VTimelineController : public Container {
public:
    struct Data {
        IfGiven<std::vector<double>> stickers {}; // positions of events, from 0 to 1
        IfGiven<bool> playing {};
        IfGiven<double> progress {};
        IfGiven<double> speed {};
        IfGiven<Fn<void()>> playFn {}; // also called when the manager lets go of the slider of a running replay
        IfGiven<Fn<void()>> pauseFn {}; // also called when he takes hold of the slider, while playing() stays true
        IfGiven<Fn<void(double progress)>> slideFn {};
        IfGiven<Fn<void(double speed)>> speedFn {};
    };
    // Shows the given state without calling the functions.
    void setup(const Data& data);
    void cleanup() override;

    bool playing() const { return _playing; }
    void play() { setPlaying(true); } // calls playFn unless it plays already
    void pause() { setPlaying(false); } // calls pauseFn if it plays
    void stop(); // pauses, and puts the slider at the start without calling slideFn
    double progress() const { return _slider->progress(); }
    void setProgress(double progress) { _slider->setProgress(progress); } // doesn't call slideFn
    double speed() const { return _speed; }
    void setSpeed(double speed); // calls speedFn

    void setW(double w) override;

protected:
    void construct() override;

private:
    void setPlaying(bool playing);
    void showState();
    void nextSpeed();
    void placeStickers();

    Ref<Button> _playButton;
    Ref<Slider> _slider;
    Ref<TouchListener> _held;
    Ref<Button> _speedButton;
    std::vector<Ref<Image>> _marks; // images of the stickers, reused for other replays
    std::vector<double> _stickers;
    bool _playing = false;
    double _speed = 1;
    Fn<void()> _playFn;
    Fn<void()> _pauseFn;
    Fn<void(double)> _slideFn;
    Fn<void(double)> _speedFn;
};

}
