#pragma once

#include "society/SocietyGame.h"
#include "society/SocietyTheme.h"
#include "ui/Container.h"
#include "ui/Room.h"

namespace society {

// A view with access to its game and theme.
class VMiniGameView : public Container {
public:
    explicit VMiniGameView(SocietyGame& root)
        : game(root)
        , theme(&root.theme())
    {
    }

    SocietyGame& game;
    const Ref<SocietyTheme> theme;

    void resize(double width, double height) override
    {
        Container::resize(width, height);
        layOut({ { 0, 0, w(), h() } });
    }

protected:
    // Places the view's parts in the room inside it.
    virtual void layOut(Room) { }
};

}
