#pragma once

#include "game/Forward.h"
#include "ui/Image.h"
#include "ui/InfiniteContainer.h"
#include "ui/Text.h"

namespace game {

// A choice that a horizontal select shows between its arrows. The base class shows a text.
class VSelectItem : public InfiniteContainerItem {
public:
    using Choice = std::string; // type of the select's values; a subclass that shows others has its own

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

    Text& label() const { return *_label; }

private:
    Image* _background = nullptr;
    Text* _label = nullptr;
};

}
