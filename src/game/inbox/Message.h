#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Color.h"
#include "runtime/Numbers.h"

namespace game {

// A message in the inbox: an event of the club, or a text from another manager.
class Message : public Model {
public:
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
