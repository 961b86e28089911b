/*
 * Supplies the gallery's pages with pictures and fonts from the game's assets. The functions go
 * through one shared object, which reads the atlases and registers the fonts when it is made. They
 * need a current program, since that program holds the object.
 */
#include "Art.h"

#include "core/Program.h"
#include "runtime/gpu/Atlas.h"
#include "runtime/text/Fonts.h"
#include "ui/BitmapFontUtils.h"

namespace gallery {

namespace {

    // A font, and how the game moves its letters.
    struct FontEntry {
        std::string name;
        BitmapFontUtils::Adjustment adjustment;
    };
    const FontEntry FONTS[] {
        { "font_white", { .xadvance = -1, .yoffset = -2 } },
        { "font_white_small", { .xadvance = -1, .yoffset = -1 } },
        { "font_black", { .xadvance = -2, .yoffset = -2 } },
        { "font_black_small", { .xadvance = -2, .yoffset = -1 } },
    };

    // The atlases and fonts of the game. The program keeps them together, since the fonts are cut from the main atlas.
    struct Art {
        // The body runs after the members are initialised, so the main atlas is ready to supply
        // the pictures of the letters.
        Art()
        {
            for (const auto& [name, adjustment] : FONTS) {
                const Xml font(folder.file("fonts/" + name + ".xml").readText());
                Fonts::shared().add(name,
                    make<BitmapFont>(BitmapFontUtils::adjustXML(font, adjustment)->toText(), main->texture(name)));
            }
        }
        // An atlas is a pair of files with the same name: a PNG with the pixels and an XML text
        // with the places of the parts.
        Ref<Atlas> atlas(const std::string& name) const
        {
            return make<Atlas>(make<Texture>(Bitmap::decode(folder.file(name + ".png").read())),
                folder.file(name + ".xml").readText());
        }

        // Has to stay before the atlases: members are initialised in the order of their
        // declaration, and both atlases read from this folder.
        Folder folder = Folder::ofProgram().folder("assets/SD");
        Ref<Atlas> main = atlas("main");
        Ref<Atlas> background = atlas("background");
    };

}

static Art& art() { return Program::current().shared<Art>(); }

Ref<Texture> picture(const std::string& name) { return art().main->texture(name); }

ScaleGridTexture stretched(const std::string& name, const Rectangle& grid) { return { picture(name), grid }; }

Ref<Texture> backdrop() { return art().background->texture("dialog_background"); }

TextSettings letters(const std::string& font)
{
    // Called only for its effect: it makes sure that the fonts are registered before settings
    // refer to one by name.
    art();
    TextSettings settings;
    settings.font = font;
    return settings;
}

Ref<Text> label(const std::string& text, const std::string& font)
{
    TextSettings settings = letters(font);
    // The box follows the letters in both directions, so there is no need to shrink the letters to
    // a box.
    settings.autoScale = false;
    settings.autoSize = AutoSize::Both;
    return make<Text>(settings, text);
}

}
