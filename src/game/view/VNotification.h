#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Text.h"

namespace game {

// A bubble with the number of things that wait for the manager.
class VNotification : public Container {
public:
    Fn<void()> click; // called after a tap

    // The text of the number, set by the owner of the bubble.
    Text& label() const { return *_label; }

protected:
    void construct() override;
    void onDispose() override;

private:
    Text* _label = nullptr;
    Ref<TouchListener> _touch;
};

}
