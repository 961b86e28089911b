#pragma once

#include "game/Forward.h"
#include "runtime/display/Quad.h"
#include "ui/Action.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"

namespace game {

// A bubble with a text and, if there is something to demonstrate, a button. It unrolls and rolls up.
class VAdvice : public Container {
public:
    static constexpr double PADDING = 16; // around the text

    struct Data {
        IfGiven<std::string> text {};
        IfGiven<Action> showFn {}; // demonstrates the advice; null hides the button
        IfGiven<unsigned> maxWidth {};
    };
    void setup(const Data& data);
    void cleanup() override;

    // Unroll the bubble and roll it up. The promises end when that is done.
    Promise<> show();
    Promise<> hide();

    void setW(double w) override;
    void setH(double h) override;
    // Returns the bounds of the whole bubble, also while it is rolled up.
    Rectangle boundsThrough(const Matrix& matrix) const override;

protected:
    void construct() override;
    void onDispose() override;
    virtual void onTap(); // a tap anywhere on the bubble calls showFn

private:
    Promise<> roll(double height);

    std::string _text;
    Action _showFn;
    unsigned _maxWidth = 600;

    Image* _background = nullptr;
    Text* _label = nullptr;
    Button* _show = nullptr;
    Ref<Quad> _mask;
    Ref<TouchListener> _touch;
    Handle _rolling;
};

}
