/*
 * Shows how texts behave with different fonts, boxes, scripts and styles. Most samples are wrapped
 * in a Framed container, which draws a dark ground of the size that the text reports, so that the
 * box can be compared with the letters in it. construct() fills one group after the other and
 * often reuses one settings object, changing it between samples, so the order of its lines
 * matters.
 */
#include "Page.h"
#include "runtime/display/Quad.h"

namespace gallery {

constexpr const char* SENTENCE = "The Bears win at home and the whole stadium sings until midnight.";
constexpr const char* LONG_WORD = "Touchdownextrapointtwopointconversionfieldgoal";

namespace {

    // A text on a ground that shows how large its box is.
    class Framed : public Container {
    public:
        // The ground is measured from the finished text and added first, to lie behind it. It is
        // measured only once: a text that changed its size later would no longer match its ground.
        explicit Framed(const Ref<Text>& text)
        {
            add<Quad>(text->width(), text->height(), NIGHT);
            addChild(text);
        }
    };

    TextSettings plain(int width, int height)
    {
        TextSettings settings;
        settings.size = 20;
        settings.width = width;
        settings.height = height;
        return settings;
    }

    class Texts : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& fonts = samples("Fonts");
            for (const std::string name : { "font_white", "font_white_small", "font_black", "font_black_small" })
                fonts.place(label("Touchdown 28:17", name), name);
            fonts.add<Framed>("device font", make<Text>(plain(160, 28), "Touchdown"));

            auto& boxes = samples("Boxes");
            boxes.add<Framed>("shrinks", make<Text>(plain(200, 60), SENTENCE));
            boxes.add<Framed>("a long word", make<Text>(plain(200, 60), LONG_WORD));
            TextSettings aligned = plain(200, 60);
            aligned.horizontalAlign = HorizontalAlign::Right;
            aligned.verticalAlign = VerticalAlign::Bottom;
            boxes.add<Framed>("right, bottom", make<Text>(aligned, "Final score"));
            // The box starts at 0 by 0 and is bounded by the maximums instead. The same settings
            // then serve a short text, one sentence and three sentences in a row.
            TextSettings filling = plain(0, 0);
            filling.autoFill = true;
            filling.maxWidth = 220;
            filling.maxHeight = 90;
            boxes.add<Framed>("fills", make<Text>(filling, "Short"));
            boxes.add<Framed>("fills, wraps", make<Text>(filling, SENTENCE));
            // The first operand must be a std::string, since two plain character pointers can't be
            // added.
            boxes.add<Framed>("fills, shrinks", make<Text>(filling, std::string(SENTENCE) + SENTENCE + SENTENCE));

            auto& scripts = samples("Scripts");
            TextSettings own = letters();
            own.width = 200;
            own.height = 32;
            // The fallback has the same box of 200 by 32 as the main settings, so that both ask
            // for the same space.
            own.fallback = std::make_shared<TextSettings>(plain(200, 32));
            for (const char* name :
                { "Équipe première", "Łódź Żubry", "Медведи", "الدببة تفوز 28:17", "דובים 3", "熊队获胜" })
                scripts.add<Framed>("", make<Text>(own, name));

            auto& styles = samples("Styles");
            // These settings are changed from sample to sample, so a new sample put between them
            // inherits what the lines above it have set.
            TextSettings styled = plain(160, 40);
            styled.size = 28;
            styled.style = TextSettings::outline();
            styles.add<Text>("outline", styled, "Overtime");
            styled.style = TextSettings::shadow();
            styles.add<Text>("shadow", styled, "Overtime");
            styled.style = TextSettings::glow();
            styles.add<Text>("glow", styled, "Overtime");
            // Without this reset the capitals would glow as well. The two samples after them keep
            // the capitals, which changes nothing as they hold only digits and a space.
            styled.style = nullptr;
            styled.capitalized = true;
            styles.add<Text>("capitals", styled, "Overtime");
            styles.add<Text>("struck out", styled, "1 200").strike(make<Quad>(10, 3, GOLD));
            styles.add<Text>("counts", styled, "0").tweenInt(0, 12'500, 2s);
        }
    };

    const Page page("Texts", [] { return Ref<Container>(make<Texts>()); });

}

}
