#pragma once

#include "ui/InfiniteContainerItemButton.h"
#include "ui/SelectSettings.h"

namespace ui {

class Select;

// Shows one value of a select, either in the select itself or as a row of its list.
class SelectOption : public InfiniteContainerItemButton {
public:
    explicit SelectOption(Select& select);
    SelectOption(Select& select, const ButtonSettings& settings);

    void setData(Ref<Object> item) override;

private:
    WeakRef<Select> _select;
};

// A button that shows a value. Whoever creates it sets `click`, which opens a list to choose another value. The list
// sets the value and sends signalChanged.
class Select : public Button {
public:
    using Values = std::vector<Value>;

    Select() = default;
    explicit Select(const SelectSettings& settings);

    const SelectSettings settings;
    Signal<> signalChanged;

    void addOption(Ref<SelectOption> option) { _option = put(std::move(option)); }
    SelectOption* option() const { return _option.get(); }

    // The selected value, or undefined if there is none.
    const Value& value() const { return _value; }
    void setValue(Value value);
    // Sets the values to choose from. The selected value is cleared if it isn't among them, except for 0, false and "".
    void setValues(Values values);
    // Sets a function that returns the values. It is called each time they are needed.
    template <std::invocable F> void setValues(F values)
    {
        _values = std::move(values);
        clearUnknownValue();
    }
    Values values() const { return _values(); }
    // Returns the values as items for a list.
    InfiniteContainer::Items items() const;

    // Functions that return text and icon of a value. An empty text or a null texture hides that part. Without
    // formatText(), the value itself is the text. Options that were created before setFormatIcon() have no icon, which
    // includes the one that the constructor adds.
    using TextOf = Fn<std::string(const Value& value)>;
    const TextOf& formatText() const { return _formatText; }
    void setFormatText(TextOf format);
    using IconOf = Fn<Ref<Texture>(const Value& value)>;
    const IconOf& formatIcon() const { return _formatIcon; }
    void setFormatIcon(IconOf format);

    void setW(double w) override;
    void setH(double h) override;

private:
    void clearUnknownValue();

    Ref<SelectOption> _option;
    Value _value;
    Fn<Values()> _values;
    TextOf _formatText;
    IconOf _formatIcon;
};

}
