#pragma once

#include "framework/MiniGameController.h"

namespace framework {

// How everything looks, in one language.
class MiniGameTheme : public MiniGameController {
public:
    MiniGameTheme(MiniGame& root, std::string lang)
        : MiniGameController(root)
        , language(std::move(lang))
    {
    }

    const std::string language;
    bool initialized = false;

    // Once the display stands.
    void initialize()
    {
        init();
        initModifiers();
        initialized = true;
    }
    virtual void initAllAssets() { }

protected:
    virtual void init() { }
    virtual void initModifiers() { }
};

}
