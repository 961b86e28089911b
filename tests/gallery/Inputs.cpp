/*
 * Builds the gallery page of text inputs. The Page object at the end registers a function under a
 * title while the program starts, and the sheet makes its samples in construct() once that
 * function has made it. The inputs go through one add() template that gives them the same
 * background, cancel button and default size, so that they differ only in their settings and in
 * what construct() does with them afterwards. One input also gets a list of suggestions, which
 * turns boxed strings into rows and writes the chosen one back into the input.
 */
#include "Page.h"
#include "runtime/Box.h"
#include "ui/Button.h"
#include "ui/InputAutoComplete.h"

namespace gallery {

constexpr Rectangle INSET { 12, 12, 8, 8 };

namespace {

    // Returns a new value on each call, so a sample can change its copy without touching the look
    // of the others.
    InputSettings look()
    {
        InputSettings settings;
        settings.textSettings.size = 22;
        settings.textSettings.color = INK;
        settings.textSettings.horizontalAlign = HorizontalAlign::Left;
        settings.setPadding(12);
        settings.gap = 6;
        return settings;
    }

    class Suggestion : public InfiniteContainerItem {
    public:
        void setData(Ref<Object> item) override { _label->setText(unboxed(item).toText()); }
        void setW(double w) override
        {
            InfiniteContainerItem::setW(w);
            _back->setWidth(w);
            _label->setWidth(w);
        }
        void setH(double h) override
        {
            InfiniteContainerItem::setH(h);
            _back->setHeight(h);
            _label->setHeight(h);
        }

    protected:
        void construct() override
        {
            // The ground is added before the label so that it lies behind it. Its size of 1 by 1
            // is only a start: setW() and setH() stretch it to the row.
            _back = &add<Quad>(1, 1, ROYAL);
            _label = &add<Text>(letters("font_white_small"));
        }

    private:
        Quad* _back = nullptr;
        Text* _label = nullptr;
    };

    class Inputs : public Sheet {
    protected:
        void construct() override
        {
            Sheet::construct();
            auto& lines = samples("One line");
            auto& name = add<Input>(lines, "name, with a hint");
            name.setPlaceHolder("Name of your club");
            add<Input>(lines, "filled").setText("Bears");
            auto& secret = add<Input>(lines, "password");
            secret.setPassword(true);
            secret.setText("touchdown");
            auto& initials = add<Input>(lines, "three letters");
            // The text set next has exactly three letters and so just fits the limit.
            initials.setMaxChars(3);
            initials.setText("BEA");
            InputSettings turned = look();
            turned.textSettings.horizontalAlign = HorizontalAlign::Right;
            turned.textSettings.rightToLeft = true;
            add<Input>(lines, "from right to left", turned).setText("Bears 28 الدببة");
            auto& club = add<Input>(lines, "with suggestions");
            club.setPlaceHolder("Search a club");
            suggest(club);

            auto& area = add<TextArea>(samples("Several lines"), "", look(), 460, 160);
            area.setText("We train on Mondays.\nBring your helmet, and leave the ball at home.");
        }

    private:
        // The caption goes to the group of samples and the settings go to the constructor of T.
        // Width and height apply to the input alone, without the caption; the text area passes 460
        // by 160 in place of 290 by 50.
        template <class T>
        T& add(Samples& samples, const std::string& caption, const InputSettings& settings = look(), double width = 290,
            double height = 50)
        {
            auto& input = samples.add<T>(caption, settings);
            input.addBackground(make<Image>(stretched("btn_white_up", INSET)));
            const auto cancel = make<Button>();
            cancel->addIconImage(picture("input_cancel_button_up"));
            input.addCancel(cancel);
            input.resize(width, height);
            return input;
        }

        void suggest(Input& input)
        {
            InputAutoComplete::Items clubs;
            for (const char* club : { "Bears", "Bulls", "Cardinals", "Eagles", "Falcons", "Lions", "Rams", "Wolves" })
                clubs.push_back(boxed(club));
            _suggestions = make<InputAutoComplete>();
            _suggestions->setItems(clubs);
            _suggestions->addBackground(make<Quad>(1, 1, NIGHT));
            _suggestions->addList(make<InfiniteList>(InfiniteList::rowsOf<Suggestion>(), 44, 4));
            _suggestions->spacing.setPadding(8);
            _suggestions->attachTo(input, &content());
            // The handler holds the input by plain reference and doesn't keep it alive, so it must
            // not run once the input is gone.
            _suggestions->signalSelected.listen(
                life(), [&input](const Ref<Object>& club) { input.setText(unboxed(club).toText()); });
        }

        Ref<InputAutoComplete> _suggestions;
    };

    // The lambda captures nothing, as it has to become the plain function pointer that Page
    // stores. The result is converted to Ref<Container> by hand because the return type must match
    // that pointer exactly.
    const Page page("Inputs", [] { return Ref<Container>(make<Inputs>()); });

}

}
