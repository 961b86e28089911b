#pragma once

#include "core/Promise.h"
#include "core/Spacing.h"
#include "ui/InfiniteContainer.h"
#include "ui/Input.h"
#include "ui/NextTap.h"

namespace ui {

// Suggests what a text may become, in a box that opens below its input.
class InputAutoComplete : public BackedContainer {
public:
    // Of items that are all of one kind, by the text that stands for each.
    template <class T> static LabelProvider labelBy(std::string T::* text)
    {
        return [text](const Ref<Object>& item) { return static_cast<const T&>(*item).*text; };
    }
    template <class T> void offer(const std::vector<Ref<T>>& items, std::string T::* text)
    {
        itemSearchFormat = labelBy(text);
        setItems(Items(items.begin(), items.end()));
    }
    template <class T> void onSelected(Scope& scope, Fn<void(const Ref<T>& item)> select)
    {
        signalSelected.listen(scope, [select](const Ref<Object>& item) { select(Ref<T>::of(item)); });
    }

    using Items = InfiniteContainer::Items;
    using Find = std::function<Promise<Items>(const std::string& text)>;

    // Those that contain the text are suggested, whatever its case,
    void setItems(Items items);
    // or what a function finds for it.
    void setItems(Find find) { _find = std::move(find); }

    Signal<Ref<Object>> signalSelected;
    // Around the list.
    Spacing spacing;
    // What a given item is searched by, unless it is a boxed text.
    Fn<std::string(const Ref<Object>& item)> itemSearchFormat;

    void addList(Ref<InfiniteContainer> list);
    // It opens in this parent, or else in the input's own.
    void attachTo(Input& input, Group* parent = nullptr);
    void hide();

    void setW(double w) override;
    void setH(double h) override;

protected:
    void onDispose() override;

private:
    Items matching(const Items& items, const std::string& text) const;
    void suggest();
    void show();

    Find _find;
    Ref<InfiniteContainer> _list;
    Ref<Input> _input;
    WeakRef<Group> _parentUsed;
    Ref<NextTap> _nextTap;
    int _asked = 0; // later answers to former questions are left out
};

}
