#pragma once

#include "game/view/VDialog.h"
#include "ui/IfGiven.h"

namespace game {

// Asks before premium currency is spent. Without an answer, the dialog closes by itself after a minute.
class VPremiumConfirm : public VDialog {
public:
    struct Data {
        IfGiven<int> premium {}; // the price
        // `action` names the purchase, such as "buyHeals", and selects the text; one without a text gets a general
        // text. `params` are the values in the text.
        IfGiven<std::string> action {};
        IfGiven<Value> params {};
        IfGiven<Action> clickFn {}; // called when the manager agrees; also has to close the dialog
    };

    void init() override;
    void beforeShow() override;
    void setup(const Data& data);
    void closeAfter(Millis time); // unless the manager answers before

protected:
    void layOut(Room inner) override;

private:
    int _premium = 0;
    std::string _action;
    Value _params;

    Ref<Text> _text;
    Ref<Button> _accept;
};

}
