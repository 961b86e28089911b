/*
 * Runs the page on which a match is watched, either in a window with teams and a list of comments,
 * or in full screen with a stack of comments and a bar for the replay. setup() connects the
 * signals of the field and the events of the timeline to these parts. enterFrame() then reads the
 * score and the time from the field and passes them on. showParts() decides what is visible in
 * each mode, and the layout reads that visibility. The timeline may outlive the page's interest in
 * it, so its callbacks are removed in cleanup() and before another one is taken.
 */
#include "game/field/VMatchViewer.h"

#include "core/Lang.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/VCommentItem.h"
#include "game/field/VCommentStack.h"
#include "game/field/VMatchInfo.h"
#include "game/field/VMatchTeam.h"
#include "game/field/VTimelineController.h"
#include "game/match/Match.h"
#include "runtime/Tween.h"
#include "ui/Button.h"
#include "ui/FrameListener.h"

namespace game {

constexpr double WINDOWED_FIELD_HEIGHT = 200, BELOW_FIELD = 4, PLAYS_WIDTH = 140;
constexpr double BANNER_WAY = 100; // how far a banner moves on each side of the middle

void VMatchViewer::init()
{
    VPage::init();
    auto& theme = G::theme();
    settings.setPadding(int(theme.gap));
    addStadium();
    _vfield = add<VField>();
    _vfield->setHandCursor(true);
    _vfield->setName("field");
    _info = put(createInfo());
    _home = add<VMatchTeam>();
    _away = add<VMatchTeam>();
    _comments = put(theme.createListOf<VCommentItem>());
    _stack = add<VCommentStack>();
    // The stack and the banner let touches through, so that a click on them still reaches the
    // field and switches the mode.
    _stack->setTouchable(false);
    _replayBar = add<VTimelineController>();
    _plays = put(theme.createButton(G::lang().t("strategy.title"), theme.texture("icon_change")));
    _plays->setW(PLAYS_WIDTH);
    _banner = add<Image>(G::assets().emptyTexture);
    _banner->setTouchable(false);
    _banner->setVisible(false);

    _touch = make<TouchListener>(_vfield.get());
    _touch->click = [this] { setFullscreen(!_fullscreen); };
    _frames = make<FrameListener>(this, [this](double seconds) { enterFrame(seconds); });
    // Needs all the parts above, since it sets their visibility.
    showParts();
}

Ref<VMatchInfo> VMatchViewer::createInfo() { return make<VMatchInfo>(); }

void VMatchViewer::setup(const Data& data)
{
    data.field.applyTo(_field);
    // Has to happen while _timeline is still the former one, or that one would go on moving the
    // bar.
    stopWatchingTimeline();
    data.timeline.applyTo(_timeline);
    data.timelineStickers.applyTo(_stickers);
    data.strategyFn.applyTo(_strategyFn);
    data.selectTeamFn.applyTo(_selectTeamFn);
    data.onPauseFn.applyTo(_onPauseFn);

    _vfield->setup({ .field = _field });
    _plays->click = _strategyFn;
    if (_field) {
        if (_field->match)
            showMatch();
        _onComment = _field->signalComment.listen(shown(), [this](const MatchComment& made) {
            // Only marks the list, which enterFrame() rebuilds once even if several comments
            // arrive in a frame. The stack takes the comment at once.
            _commentsChanged = true;
            _stack->addComment(made);
        });
        _onCommentRemoved = _field->signalCommentRemoved.listen(shown(), [this] {
            _commentsChanged = true;
            _stack->cleanup();
        });
        _onEvent = _field->signalEvent.listen(shown(), [this](const std::string& type) { showEvent(type); });
    }
    if (_timeline)
        showTimeline();
    showComments();
    showParts();
}

void VMatchViewer::showMatch()
{
    const auto& match = *_field->match;
    _info->setup(match);
    _home->setup({ .dom = true, .team = match.dom->team, .clickFn = _selectTeamFn, .strategyFn = _strategyFn });
    _away->setup({ .dom = false, .team = match.ext->team, .clickFn = _selectTeamFn, .strategyFn = _strategyFn });
}

void VMatchViewer::showTimeline()
{
    const auto play = [this, replay = _timeline] {
        // A finished replay starts again from the beginning.
        if (replay->progress() == 1)
            replay->setProgress(0);
        replay->play();
        _onPauseFn(false);
    };
    const auto pause = [this, replay = _timeline] {
        replay->pause();
        _onPauseFn(true);
    };
    _replayBar->setup({ .stickers = _stickers,
        .playing = !_timeline->paused(),
        .progress = _timeline->progress(),
        .speed = _timeline->timeScale(),
        .playFn = play,
        .pauseFn = pause,
        .slideFn = [replay = _timeline](double progress) { replay->setProgress(progress); },
        .speedFn = [replay = _timeline](double speed) { replay->setTimeScale(speed); } });
    // The timeline keeps these functions, which use the page, until stopWatchingTimeline() clears
    // them.
    _timeline->on(Animation::Event::Update) = [this] { _replayBar->setProgress(_timeline->progress()); };
    _timeline->on(Animation::Event::Complete) = [this] { _replayBar->pause(); };
}

// Stops watching the replay, which may go on.
void VMatchViewer::stopWatchingTimeline()
{
    if (!_timeline)
        return;
    _timeline->on(Animation::Event::Update) = nullptr;
    _timeline->on(Animation::Event::Complete) = nullptr;
}

void VMatchViewer::cleanup()
{
    VPage::cleanup();
    stopWatchingTimeline();
    _vfield->cleanup();
    _stack->cleanup();
    _replayBar->cleanup();
    _banner->setVisible(false);
}

void VMatchViewer::setFullscreen(bool fullscreen)
{
    _fullscreen = fullscreen;
    showParts();
}

void VMatchViewer::showParts()
{
    for (auto* part : each(_comments, _home, _away))
        part->setVisible(!_fullscreen);
    showStadium(!_fullscreen);
    _stack->setVisible(_fullscreen);
    _replayBar->setVisible(_fullscreen && _timeline);
    // Changing the plays is only offered in a match of the manager's own, and only if there is an
    // action for it.
    _plays->setVisible(_fullscreen && _strategyFn && _field && _field->match && _field->match->own());
}

void VMatchViewer::layOut(Room inner)
{
    _banner->setPosition(half(w()), half(h()));
    _vfield->resize(inner.width, _fullscreen ? inner.height - BELOW_FIELD : WINDOWED_FIELD_HEIGHT);
    // The field may not fill the room it was given. Its width is that of the visible pitch only
    // after this call, and the centring below and the strips for the teams depend on it.
    _vfield->readjustSize();
    _vfield->setPosition(inner.x + half(inner.width - _vfield->w()), inner.y);
    _fullscreen ? layOutFullscreen(inner) : layOutWindowed(inner);
}

// Converts a height on the page to the stack's own coordinates: 120 on the page is -180 for a
// stack at 300.
void VMatchViewer::hideCommentsAbove(double y) { _stack->setTop(y - _stack->y()); }

void VMatchViewer::layOutFullscreen(Room inner)
{
    const double gap = G::theme().gap;
    _info->setPosition(_vfield->x() + gap, _vfield->y() + gap);
    // Takes the strip from a copy of the room, so the button and the replay bar can share the foot
    // of the page.
    ui::place(*_plays, Room(inner).takeBottom(_plays->h()), HorizontalAlign::Right);
    Room foot = inner.takeBottom(_replayBar->visible() ? _replayBar->h() : gap);
    spread(*_stack, inner.takeBottom(_stack->h()));
    // Shortens the foot by the button and a gap, so that the bar ends beside it.
    if (_plays->visible())
        foot.takeRight(_plays->w(), gap);
    if (_replayBar->visible())
        spread(*_replayBar, foot);
}

void VMatchViewer::layOutWindowed(Room inner)
{
    const double gap = G::theme().gap;
    Room top = inner.takeTop(_vfield->h(), gap);
    // The field is centred, so the same width is free on both sides: in a room of 480, a field of
    // 300 leaves 90 for each team.
    const double beside = _vfield->x() - inner.x;
    for (const auto& [team, strip] :
        { std::pair(_home, top.takeLeft(beside)), std::pair(_away, top.takeRight(beside)) }) {
        team->setPosition(strip.x, strip.y);
        team->setW(strip.width);
    }
    ui::place(*_info, inner.takeTop(_info->h(), gap), HorizontalAlign::Center);
    fill(*_comments, inner);
}

void VMatchViewer::enterFrame(double seconds)
{
    if (!_field)
        return;
    // The score is read anew in each frame, so it also follows a replay that is moved back.
    if (const auto& match = _field->match)
        _info->updateScore(match->dom->replayScore, match->ext->replayScore);
    _info->updateTimer(_field->time);
    _vfield->enterFrame(seconds);
    _stack->update(_field->time);
    if (std::exchange(_commentsChanged, false))
        showComments();
}

// Keeps the rows in place that the manager reads while new ones are added above.
void VMatchViewer::showComments()
{
    // Both values have to be read before show() changes the content.
    const double top = _comments->content().y(), height = _comments->contentH();
    const auto made = _field ? _field->comments : std::vector<MatchComment>();
    _comments->show(std::vector(made.rbegin(), made.rend()));
    // A list at its top stays there and shows the newest comment. One scrolled to -100 whose
    // content grows from 500 to 540 goes to -140, which leaves the same rows in view.
    if (top != 0)
        _comments->scrollTo(0, top - (_comments->contentH() - height));
}

void VMatchViewer::showEvent(const std::string& type)
{
    const auto* const language = G::lang().language() == "fr" ? "fr" : "en";
    const auto picture = G::assets().getAtlasTexture("field", "event_" + type + "_" + language);
    // An event without a picture shows no banner and leaves a running one alone.
    if (!picture)
        return;
    // The tweens of an earlier banner would go on changing the image and hide the new one too
    // soon.
    endTweensOf(*_banner);
    _banner->setTexture(picture);
    _banner->readjustSize();
    _banner->alignPivot();
    _banner->setAlpha(0);
    _banner->setVisible(true);
    const double middle = half(w());
    // On a page 800 wide the banner moves from 300 to 500 in a second. Meanwhile it fades in for
    // half a second and, by the repeat in reverse, out for another half, after which it is hidden.
    tween(shown(), *_banner, 1s).from(X, middle - BANNER_WAY).to(X, middle + BANNER_WAY).ease(slowMiddle);
    tween(shown(), *_banner, 500ms).from(ALPHA, 0).to(ALPHA, 1).ease(cubicOut).repeat(1).yoyo().onComplete([this] {
        _banner->setVisible(false);
    });
}

}
