#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/IfGiven.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

// A tooltip on the map that tells what can be done with a building.
class VBuildingTooltip : public Container {
public:
    struct Data {
        IfGiven<Ref<Building>> building {}; // has its own pictures; if absent or without any, general ones show
        // "build", "text", "coin", or "coinfull" when the club can't hold more money. If absent, the type stays.
        IfGiven<std::string> type {};
        IfGiven<std::string> text {}; // only shows for the type "text"; empty if absent
        IfGiven<Color> textColor {}; // white if absent
    };
    void setup(const Data& data);
    void cleanup() override;
    void setColor(Color color) { _background->setColor(color); } // tints the bubble until cleanup()

    DisplayObject* hitTest(Point point) override; // the whole bubble accepts touches

protected:
    void construct() override;

private:
    bool hasText() const { return _type == "text"; }

    Image* _background = nullptr;
    Text* _label = nullptr;
    std::string _type = "coin";
};

}
