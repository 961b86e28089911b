#pragma once

#include "core/Model.h"
#include "game/Forward.h"
#include "runtime/Color.h"
#include "runtime/Numbers.h"

namespace game {

// A message in the inbox: an event of the club, or a text from another manager.
class Message : public Model {
public:
    std::string type;
    bool read = false;
    Value data; // values for the text of this type
    double creationTime = NAN;

    std::string text() const;
    std::string rewards() const; // lists the rewards that the message tells of
    Color color() const { return 0xFFFFFF; }
    // The state that a badge shows; empty for no badge.
    std::string state() const { return read ? "" : "new"; }
    std::string getDate() const;

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;
};

}
