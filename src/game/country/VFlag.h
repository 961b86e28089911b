#pragma once

#include "game/Forward.h"
#include "ui/Container.h"

namespace game {

// The flag of a country, or its code where there is no picture.
class VFlag : public Container {
public:
    // Flags take no room then, and nobody chooses a country.
    static inline bool NO_FLAGS = false;

    void setCountry(const std::string& code);

protected:
    void construct() override;

private:
    Image* _picture = nullptr;
    Ref<Text> _code;
};

}
