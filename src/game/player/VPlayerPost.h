#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"

#include <functional>
#include <map>
#include <string>

namespace game {

// The badge of a player's post.
class VPlayerPost : public Container {
public:
    // An edition sets its own tables. A post without a name shows its code, one without a colour a plain background.
    using ByPost = std::map<std::string, std::string, std::less<>>;
    static inline ByPost COLORS { { "A", "red" }, { "AM", "yellow" }, { "M", "yellow" }, { "DM", "yellow" },
        { "D", "green" }, { "G", "blue" } };
    static inline ByPost NAMES;

    const std::string& post() const { return _post; }
    void setPost(std::string post);
    // Takes the name of a colour, such as "blue", or an empty text for the plain background. setPost() replaces it.
    void setBackgroundColor(const std::string& color);

protected:
    void construct() override;

private:
    std::string _post;
    Image* _background = nullptr;
    Text* _label = nullptr;
};

}
