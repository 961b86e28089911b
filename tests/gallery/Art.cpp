#include "Art.h"

#include "core/Program.h"
#include "runtime/gpu/Atlas.h"
#include "runtime/text/Fonts.h"

namespace gallery {

namespace {

    // Kept by the program, since its fonts are cut from the same picture.
    struct Art {
        Art()
        {
            for (const std::string name : { "font_white", "font_white_small", "font_black", "font_black_small" })
                Fonts::shared().add(
                    name, make<BitmapFont>(folder.file("fonts/" + name + ".xml").readText(), main->texture(name)));
        }

        Folder folder = Folder::ofProgram().folder("assets/SD");
        Ref<Atlas> main = make<Atlas>(
            make<Texture>(Bitmap::decode(folder.file("main.png").read())), folder.file("main.xml").readText());
    };

}

static Art& art() { return Program::current().kept<Art>(); }

Ref<Texture> picture(const std::string& name) { return art().main->texture(name); }

ScaleGridTexture stretched(const std::string& name, const Rectangle& grid) { return { picture(name), grid }; }

TextSettings letters(const std::string& font)
{
    art();
    TextSettings settings;
    settings.font = font;
    return settings;
}

Ref<Text> label(const std::string& text, const std::string& font)
{
    TextSettings settings = letters(font);
    settings.autoScale = false;
    settings.autoSize = AutoSize::Both;
    return make<Text>(settings, text);
}

}
