#pragma once

#include "framework/MiniGame.h"
#include "framework/MiniGameTheme.h"
#include "ui/Container.h"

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
};

}
