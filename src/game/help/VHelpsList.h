#pragma once

#include "game/view/VDialog.h"

namespace game {

// All that there is help for.
class VHelpsList : public VDialog {
public:
    struct Topic {
        std::string text; // by its key
        Action clickFn {};
    };
    struct Data {
        Given<std::vector<Topic>> list {};
    };

    VHelpsList() { classNames.push_back("small"); }

    void init() override;
    void setup(const Data& data);
    void resize(double width, double height) override;

private:
    void open();

    std::vector<Topic> _topics;
    Ref<InfiniteList> _list;
};

}
