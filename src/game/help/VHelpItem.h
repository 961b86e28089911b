#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"

namespace game {

// One entry of the help: a title with its emblem, a picture if there is one, and a text.
class VHelpItem : public Container {
public:
    // By its key.
    void setData(const std::string& field, const Value& translationVars, bool odd);
    void setW(double w) override;

protected:
    void construct() override;

private:
    void showPicture(const std::string& field);
    void showEmblem(const std::string& field);

    Image* _background = nullptr;
    Image* _shadow = nullptr;
    Image* _picture = nullptr;
    Image* _emblem = nullptr; // what the entry is about
    Text* _title = nullptr;
    Text* _description = nullptr;
};

}
