/*
 * Builds a page with two scrolling lists of messages whose rows differ in height. Both lists start
 * with the same sixty items and take their rows from one common pool. A row gets its text from
 * setData and its height from setW, which measures the text after wrapping it. The page itself is
 * laid out in setH, and the button below the right list adds to that list alone.
 */
#include "Looks.h"
#include "Page.h"
#include "runtime/Box.h"
#include "ui/InfiniteDynamicList.h"

namespace gallery {

constexpr double GAP = 10, BUTTON = 52, PADDING = 12;

namespace {

    // A message that is as high as its text needs.
    class Message : public InfiniteContainerItem {
    public:
        // Changes only the text. The height is worked out in setW.
        void setData(Ref<Object> item) override { _text->setText(unboxed(item).toText()); }
        void setW(double w) override
        {
            InfiniteContainerItem::setW(w);
            // The text must get its width before its height is read, because the width decides
            // where the lines break. In a row 300 wide, 276 are left for the text.
            _text->setWidth(w - 2 * PADDING);
            _plate->setWidth(w);
            setH(_text->height() + 2 * PADDING);
        }
        void setH(double h) override
        {
            InfiniteContainerItem::setH(h);
            _plate->setHeight(h);
        }

    protected:
        void construct() override
        {
            _plate = &add<Image>(stretched("inset_background", { 8, 8, 16, 22 }));
            TextSettings settings = letters();
            settings.horizontalAlign = HorizontalAlign::Left;
            // Lets the height of the text follow its lines; setW relies on this.
            settings.setAutoSizeV(true);
            _text = &add<Text>(settings);
            _text->setX(PADDING);
            _text->setY(PADDING);
        }

    private:
        Image* _plate = nullptr;
        Text* _text = nullptr;
    };

    std::string message(int number)
    {
        const char* const texts[] { "Good game!",
            "Who has a healthy quarterback for the cup? Mine is out for two weeks.", "Training done.",
            "I have sent heals to everybody who asked. Please send some back before the war starts on Friday night.",
            "Thanks!" };
        // The number picks the text in turn: 5 gives "5. Good game!" and 6 gives the long question
        // about the quarterback.
        return std::to_string(number) + ". " + texts[number % 5];
    }

    // Two lists of messages: the left one starts at the top, the right one at the bottom. Each press adds a message on
    // the right.
    class Chat : public Container {
    public:
        void setH(double h) override
        {
            Container::setH(h);
            // Uses the current width, so the width has to be set before the height. At a width of
            // 700 both columns are 340 wide and the right one starts at 360.
            const double half = std::floor((w() - 2 * GAP) / 2);
            _news->resize(half, h);
            _chat->setX(half + 2 * GAP);
            _chat->resize(half, h - BUTTON - GAP);
            _say->setX(half + 2 * GAP);
            _say->setY(h - BUTTON);
        }

    protected:
        void construct() override
        {
            // Each call returns the same pool, so the two lists can reuse each other's rows. The
            // shared pointer inside the lambda keeps the pool alive as long as a copy of the
            // function exists.
            const auto pools = [pool = std::make_shared<InfiniteDynamicList::Pool>([] { return make<Message>(); })] {
                return pool.get();
            };
            InfiniteContainer::Items items;
            for (int i = 1; i <= 60; ++i)
                items.push_back(boxed(message(i)));
            _news = &add<InfiniteDynamicList>(pools, GAP);
            _news->setItems(items);
            _chat = &add<InfiniteDynamicListInverted>(pools, GAP);
            _chat->setItems(items);
            _say = button("Say it", [this] {
                // Numbers go on from the count: after the sixty messages at the start, the first
                // press adds number 61. The list then scrolls to its end to show it.
                _chat->addItem(boxed(message(_chat->count() + 1)));
                _chat->tail(500ms);
            });
            addChild(_say);
        }

    private:
        // The children belong to the page; these pointers only serve the layout and the button.
        InfiniteDynamicList* _news = nullptr;
        InfiniteDynamicListInverted* _chat = nullptr;
        Ref<Button> _say;
    };

    const Page page("Chat", [] { return Ref<Container>(make<Chat>()); });

}

}
