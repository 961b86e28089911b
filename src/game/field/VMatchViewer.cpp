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
#include "game/view/Boxed.h"
#include "runtime/Tween.h"
#include "ui/FrameListener.h"

namespace game {

constexpr double WINDOWED_FIELD_HEIGHT = 200, BELOW_FIELD = 4, PLAYS_WIDTH = 140;
constexpr double BANNER_WAY = 100; // to each side of the middle

void VMatchViewer::init()
{
    VPage::init();
    auto& theme = G::theme();
    title->setVisible(false);
    settings.setPadding(int(theme.gap));
    addFog();
    const auto put = [this](const auto& child) {
        addChild(child);
        return child;
    };
    _vfield = put(make<VField>());
    _vfield->setHandCursor(true);
    _vfield->setName("field");
    _info = put(createInfo());
    _home = put(make<VMatchTeam>());
    _away = put(make<VMatchTeam>());
    _comments = put(theme.createInfiniteList<VCommentItem>());
    _stack = put(make<VCommentStack>());
    _stack->setTouchable(false);
    _replayBar = put(make<VTimelineController>());
    _plays = put(theme.createButton(G::lang().t("strategy.title"), theme.texture("icon_change")));
    _plays->setW(PLAYS_WIDTH);
    _banner = put(make<Image>(G::assets().emptyTexture));
    _banner->setTouchable(false);
    _banner->setVisible(false);

    _touch = make<TouchListener>(_vfield.get());
    _touch->click = [this] { setFullscreen(!_fullscreen); };
    _frames = make<FrameListener>(this, [this](double elapsed) { enterFrame(elapsed); });
    showLayout();
}

Ref<VMatchInfo> VMatchViewer::createInfo() { return make<VMatchInfo>(); }

void VMatchViewer::setup(const Data& data)
{
    const auto former = _field;
    data.field.applyTo(_field);
    if (_field != former)
        _comments->setItems({});
    leaveTimeline();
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
        _onComment = _field->signalComment.listen(shown(), [this](const MatchComment& told) { addComment(told); });
        _onEvent = _field->signalEvent.listen(shown(), [this](const std::string& type) { showEvent(type); });
    }
    if (_timeline)
        showTimeline();
    showLayout();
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
    _timeline->on(Animation::Event::Update) = [this] { showProgress(); };
    _timeline->on(Animation::Event::Complete) = [this] { _replayBar->pause(); };
    _progress = _timeline->progress();
}

// It goes on by itself.
void VMatchViewer::leaveTimeline()
{
    if (!_timeline)
        return;
    _timeline->on(Animation::Event::Update) = nullptr;
    _timeline->on(Animation::Event::Complete) = nullptr;
}

void VMatchViewer::cleanup()
{
    VPage::cleanup();
    leaveTimeline();
    _vfield->cleanup();
    _stack->cleanup();
    _replayBar->cleanup();
    _banner->setVisible(false);
}

void VMatchViewer::setFullscreen(bool fullscreen)
{
    _fullscreen = fullscreen;
    showLayout();
}

void VMatchViewer::showLayout()
{
    for (DisplayObject* const part :
        std::initializer_list<DisplayObject*> { _comments.get(), _home.get(), _away.get() })
        part->setVisible(!_fullscreen);
    _stack->setVisible(_fullscreen);
    _replayBar->setVisible(_fullscreen && _timeline);
    _plays->setVisible(_fullscreen && _strategyFn && _field && _field->match && _field->match->own());
    resize(w(), h());
}

void VMatchViewer::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_frames)
        return;
    _vfield->resize(innerW(), _fullscreen ? innerH() - BELOW_FIELD : WINDOWED_FIELD_HEIGHT);
    _vfield->readjustSize();
    _vfield->setX(innerL() + half(innerW() - _vfield->w()));
    _vfield->setY(innerT());
    _fullscreen ? layOutFullscreen() : layOutWindowed();
    _banner->setX(half(width));
    _banner->setY(half(height));
}

void VMatchViewer::layOutFullscreen()
{
    const double gap = G::theme().gap;
    _info->setX(_vfield->x() + gap);
    _info->setY(_vfield->y() + gap);
    _plays->setX(innerR() - _plays->w());
    _plays->setY(innerB() - _plays->h());
    _replayBar->setX(innerL());
    _replayBar->setY(innerB() - _replayBar->h());
    _replayBar->setW(innerW() - (_plays->visible() ? _plays->w() + gap : 0));
    _stack->setX(innerL());
    _stack->setW(innerW());
    _stack->setY((_replayBar->visible() ? _replayBar->y() : innerB() - gap) - _stack->h());
}

void VMatchViewer::layOutWindowed()
{
    const double gap = G::theme().gap;
    _info->setX(innerL() + half(innerW() - _info->w()));
    _info->setY(_vfield->y() + _vfield->h() + gap);
    const double beside = _vfield->x() - innerL();
    _home->setX(innerL());
    _away->setX(_vfield->x() + _vfield->w());
    for (const auto& team : { _home, _away }) {
        team->setY(innerT());
        team->setW(beside);
    }
    _comments->setX(innerL());
    _comments->setY(_info->y() + _info->h() + gap);
    _comments->resize(innerW(), innerB() - _comments->y());
}

void VMatchViewer::enterFrame(double elapsed)
{
    if (!_field)
        return;
    if (const auto& match = _field->match)
        _info->updateScore(match->dom->replayScore, match->ext->replayScore);
    _info->updateTimer(_field->time);
    _vfield->enterFrame(elapsed);
    _stack->update(_field->time);
}

void VMatchViewer::addComment(const MatchComment& comment)
{
    const bool isAtTop = _comments->content().y() == 0;
    auto comments = _comments->items();
    comments.insert(comments.begin(), make<Boxed<MatchComment>>(comment));
    setComments(std::move(comments), isAtTop);
    _stack->addComment(comment);
}

// The rows that are read stay in their place.
void VMatchViewer::setComments(InfiniteContainer::Items comments, bool toTop)
{
    const double offset = _comments->content().y(), height = _comments->contentH();
    _comments->setItems(std::move(comments));
    if (!toTop)
        _comments->scrollTo(0, offset - (_comments->contentH() - height));
}

void VMatchViewer::showProgress()
{
    const double progress = _timeline->progress();
    if (progress < std::exchange(_progress, progress)) {
        const auto& comments = _comments->items();
        const auto kept = std::ranges::find_if(
            comments, [this](const auto& item) { return !(Boxed<MatchComment>::in(item)->matchTime > _field->time); });
        setComments({ kept, comments.end() }, false);
    }
    _replayBar->setProgress(progress);
}

// Only what has a picture.
void VMatchViewer::showEvent(const std::string& type)
{
    const auto* const language = G::lang().language() == "fr" ? "fr" : "en";
    const auto picture = G::theme().texture("event_" + type + "_" + language, "field");
    if (!picture)
        return;
    endTweensOf(*_banner);
    _banner->setTexture(picture);
    _banner->readjustSize();
    _banner->alignPivot();
    _banner->setAlpha(0);
    _banner->setVisible(true);
    const double middle = half(w());
    tween(shown(), *_banner, 1s).from(X, middle - BANNER_WAY).to(X, middle + BANNER_WAY).ease(slowMiddle);
    tween(shown(), *_banner, 500ms).from(ALPHA, 0).to(ALPHA, 1).ease(cubicOut).repeat(1).yoyo().onComplete([this] {
        _banner->setVisible(false);
    });
}

}
