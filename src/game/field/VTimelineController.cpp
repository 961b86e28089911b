/*
 * Turns touches on a replay's play button, slider and speed button into calls of the functions
 * given to setup(), and shows the state passed in there. It has no clock of its own, so a running
 * replay has to report its position through setProgress() or setup(). The event marks depend on
 * the slider's width, so setup() and setW() both place them again.
 */
#include "game/field/VTimelineController.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

void VTimelineController::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _playButton = put(theme.createButtonIconOnly("icon_black_play"));
    _playButton->click = [this] { setPlaying(!_playing); };
    _playButton->setName("play");

    _slider = put(theme.createSliderRed());
    _slider->setY(half(_playButton->h() - _slider->h()));
    _slider->setProgress(0);
    _slider->signalChange.listen(life(), [this](double progress) { _slideFn(progress); });
    // The replay is paused while the finger is on the slider.
    _held = make<TouchListener>(_slider.get());
    // Calls the functions directly instead of setPlaying(), so _playing and the icon stay as they
    // are and the release knows whether to go on.
    _held->down = [this] {
        if (_playing)
            _pauseFn();
    };
    _held->up = [this] {
        if (_playing)
            _playFn();
    };

    _speedButton = put(theme.createButtonSquare("x1"));
    _speedButton->click = [this] { nextSpeed(); };
    _speedButton->setName("speed");
    setH(_playButton->h());
}

void VTimelineController::setup(const Data& data)
{
    data.stickers.applyTo(_stickers);
    data.playing.applyTo(_playing);
    data.speed.applyTo(_speed);
    data.playFn.applyTo(_playFn);
    data.pauseFn.applyTo(_pauseFn);
    data.slideFn.applyTo(_slideFn);
    data.speedFn.applyTo(_speedFn);
    // Without a given progress, the slider keeps its present place.
    double shown = progress();
    data.progress.applyTo(shown);
    setProgress(shown);
    showState();
    placeStickers();
}

void VTimelineController::cleanup()
{
    Container::cleanup();
    _playFn = _pauseFn = nullptr;
    _slideFn = nullptr;
}

void VTimelineController::setPlaying(bool playing)
{
    if (std::exchange(_playing, playing) == playing)
        return;
    showState();
    playing ? _playFn() : _pauseFn();
}

void VTimelineController::showState()
{
    _playButton->setIconTexture(G::theme().texture(_playing ? "icon_black_pause" : "icon_black_play"));
    _speedButton->setTextLabel("x" + toText(_speed));
}

void VTimelineController::stop()
{
    pause();
    setProgress(0);
}

void VTimelineController::setSpeed(double speed)
{
    _speed = speed;
    showState();
    _speedFn(speed);
}

// Sets the next speed of the list. After the last speed, or an unlisted one, the first speed follows.
void VTimelineController::nextSpeed()
{
    const auto& speeds = C::REPLAY_SPEEDS().items();
    if (speeds.empty())
        return;
    // With speeds 1, 2 and 4, a speed of 2 leads to 4, while 4 and an unlisted 3 both lead to 1.
    const auto at = std::ranges::find(speeds, _speed, [](const Value& speed) { return speed.number(); });
    const bool hasNext = at != speeds.end() && at + 1 != speeds.end();
    setSpeed((hasNext ? at[1] : speeds.front()).number());
}

void VTimelineController::setW(double w)
{
    Container::setW(w);
    const double gap = G::theme().gap;
    // The slider takes what the buttons leave, so the speed button moves first. With w = 400,
    // buttons of 50 and a gap of 10, it stands at 350, and the slider at 60 with a width of 280.
    _speedButton->setX(w - _speedButton->w());
    _slider->setX(_playButton->w() + gap);
    _slider->setW(_speedButton->x() - gap - _slider->x());
    placeStickers();
}

// Places each mark where the middle of the cursor is at the time of the event.
void VTimelineController::placeStickers()
{
    const auto* const cursor = _slider->cursor();
    // The cursor's width without its offset on both sides. With a reach of 30 on a slider of 280,
    // events at 0, 0.5 and 1 get x = 15, 140 and 265.
    const double reach = cursor->width() - 2 * _slider->cursorOffsetX;
    // Marks are added but not removed, so there are at least as many as stickers. They go in
    // before the cursor, which therefore covers them.
    while (_marks.size() < _stickers.size()) {
        _marks.push_back(make<Image>(G::theme().texture("slider_notice")));
        _marks.back()->setTouchable(false);
        _slider->insertChild(_marks.back(), _slider->indexOf(*cursor));
    }
    for (std::size_t n = 0; n < _marks.size(); ++n) {
        auto& mark = *_marks[n];
        mark.setVisible(n < _stickers.size());
        // A spare mark has no sticker, so _stickers[n] must not be read for it.
        if (!mark.visible())
            continue;
        mark.setX((_slider->w() - reach) * _stickers[n] + reach / 2);
        mark.setY(half(_slider->h() - mark.height()));
    }
}

}
