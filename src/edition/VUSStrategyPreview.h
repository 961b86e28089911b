/*
 * Declares a container that draws a play and remembers how to turn it. Fields that are absent from
 * Data keep their stored values, so a caller can change one alone.
 */
#pragma once

#include "edition/Forward.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"
#include "ui/Image.h"

namespace edition {

// A small drawing of a play.
class VUSStrategyPreview : public Container {
public:
    struct Data {
        IfGiven<Ref<Strategy>> strategy {};
        IfGiven<bool> rtl {}; // mirrors the drawing
        IfGiven<bool> rotate180 {};
    };

    void setup(const Data& data);
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    void place();

    Ref<Strategy> _strategy;
    bool _rtl = false;
    bool _rotate180 = false;
    // Both images are null until construct() adds them, so setup() and resize() must come later.
    Image* _background = nullptr;
    Image* _picture = nullptr;
};

}
