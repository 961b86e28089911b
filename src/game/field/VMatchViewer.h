#pragma once

#include "game/field/VField.h"
#include "game/match/MatchPhase.h"
#include "game/view/VPage.h"
#include "runtime/Timeline.h"
#include "ui/Action.h"

namespace game {

// The page on which a live match or a replay is watched. The field fills the page, with the last comments over it. A
// tap on the field makes room for the clubs and all comments, and the next tap hides them again.
class VMatchViewer : public VPage {
public:
    static inline bool DEFAULT_FULLSCREEN = true;

    struct Data {
        IfGiven<Ref<Field>> field {};
        IfGiven<Ref<Timeline>> timeline {}; // the replay; null for a live match
        IfGiven<std::vector<double>> timelineStickers {}; // positions of the replay's events, from 0 to 1
        IfGiven<Action> strategyFn {}; // shows the manager's plans; null hides the button
        IfGiven<Fn<void(Ref<Team>)>> selectTeamFn {};
        // Called when the manager pauses or plays the replay. Holding the slider pauses it, too.
        IfGiven<Fn<void(bool paused)>> onPauseFn {};
    };

    void init() override;
    virtual void setup(const Data& data);
    void cleanup() override;

    const Ref<Field>& field() const { return _field; }
    bool fullscreen() const { return _fullscreen; }
    void setFullscreen(bool fullscreen);

protected:
    virtual Ref<VMatchInfo> createInfo();
    VField& vfield() const { return *_vfield; }
    // Hides comments over the field that are above y on this page; 0 shows all. Call it again after each layout.
    void hideCommentsAbove(double y);
    void layOut(Room inner) override;

private:
    void showMatch();
    void showTimeline();
    void stopWatchingTimeline();
    void showParts();
    void layOutFullscreen(Room inner);
    void layOutWindowed(Room inner);
    void enterFrame(double seconds);
    void showComments();
    void showEvent(const std::string& type); // with a banner, if there is a picture for it

    bool _fullscreen = DEFAULT_FULLSCREEN;
    Ref<Field> _field;
    Ref<Timeline> _timeline;
    std::vector<double> _stickers;
    Action _strategyFn;
    Fn<void(Ref<Team>)> _selectTeamFn;
    Fn<void(bool)> _onPauseFn;

    Ref<VField> _vfield;
    Ref<VMatchInfo> _info;
    Ref<VMatchTeam> _home;
    Ref<VMatchTeam> _away;
    Ref<ListOf<Boxed<MatchComment>>> _comments; // newest first
    bool _commentsChanged = false; // since the last frame
    Ref<VCommentStack> _stack;
    Ref<VTimelineController> _replayBar;
    Ref<Button> _plays;
    Ref<Image> _banner;
    Ref<TouchListener> _touch;
    Ref<FrameListener> _frames;
    Handle _onComment;
    Handle _onCommentRemoved;
    Handle _onEvent;
};

}
