#pragma once

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "ui/Container.h"
#include "ui/Room.h"

namespace framework {

// A view that knows its game, and how that looks.
class VMiniGameView : public Container {
public:
    explicit VMiniGameView(MiniGame& root)
        : game(root)
        , theme(&root.theme())
    {
    }

    MiniGame& game;
    const Ref<MiniGameTheme> theme;

    void resize(double width, double height) override
    {
        Container::resize(width, height);
        layOut({ { 0, 0, w(), h() } });
    }

protected:
    // Places its parts.
    virtual void layOut(Room) { }
};

}
