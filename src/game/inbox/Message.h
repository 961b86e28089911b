#pragma once

#include "core/Model.h"
#include "game/Area.h"
#include "game/Forward.h"
#include "runtime/Color.h"
#include "runtime/Numbers.h"

namespace game {

// A message in the inbox: an event of the club, or a text from another manager.
class Message : public Model {
public:
    // How the game treats the messages whose type begins with `type`.
    struct Kind {
        std::string type;
        std::string icon; // full name of the picture
        Fn<void(CUI& ui, const Message& message)> open {}; // opens the screen that the message is about; may be empty
        Areas changes = Area::None; // loaded data that is outdated when such a message arrives
        std::string action {}; // key of the button's text, without "message.action."; empty for no button
    };
    const Kind& kind() const;

    std::string type; // part of its text's key; "message" for a text from another manager
    bool read = false;
    Value data; // values for the text of this type
    double creationTime = NAN; // milliseconds since 1970

    std::string text() const;
    std::string rewards() const; // lists the rewards that the message tells of
    Color color() const { return 0xFFFFFF; } // of the text
    // The state that a badge shows; empty for no badge.
    std::string state() const { return read ? "" : "new"; }
    std::string getDate() const; // with the time of day

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
};

}
