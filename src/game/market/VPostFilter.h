#pragma once

#include "game/player/VPlayerPost.h"
#include "ui/Button.h"

namespace game {

// A button that switches a post on or off in a filter, for editions with few posts.
class VPostFilter : public Button {
public:
    explicit VPostFilter(std::string post)
        : _post(std::move(post))
    {
    }

    Signal<> signalToggled; // a tap has changed selected()
    const std::string& post() const { return _post; }

protected:
    void construct() override
    {
        Button::construct();
        auto& badge = add<VPlayerPost>();
        badge.setPost(_post);
        resize(badge.width(), badge.height());
        onStateChanged();
    }
    void onClick() override
    {
        setSelected(!selected());
        signalToggled.dispatch();
    }
    void onStateChanged() override
    {
        constexpr double UP = 0.5, DOWN = 0.75, DISABLED = 0.3, SELECTED = 1;
        setAlpha(state() == State::Disabled ? DISABLED : state() == State::Down ? DOWN : selected() ? SELECTED : UP);
    }

private:
    const std::string _post;
};

}
