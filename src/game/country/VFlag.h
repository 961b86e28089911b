#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// Shows the flag of a country, or its code if there is no picture.
class VFlag : public Container {
public:
    // If true, flags take no room, and countries can't be chosen. Must be set before any views are created.
    static inline bool NO_FLAGS = false;

    void setCountry(const std::string& code);

protected:
    void construct() override;

private:
    Image* _picture = nullptr;
    Ref<Text> _code;
};

}
