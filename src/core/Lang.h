#pragma once

#include "core/Forward.h"
#include "runtime/Fn.h"
#include "runtime/Value.h"

#include <map>

namespace core {

// The texts of one language by their keys. A text may hold {name} for a parameter, {name:Filter} for one that a filter
// writes, and {a.key:Lang} for another text.
class Lang {
public:
    using Filters = std::map<std::string, Fn<std::string(const Value& value)>, std::less<>>;

    explicit Lang(std::string language, const Value& data = {});
    Lang(const Lang&) = delete;
    Lang& operator=(const Lang&) = delete;

    // Two letters for the language of this device.
    static std::string deviceLanguage() { return getLanguageFn(); }
    static Fn<std::string()> getLanguageFn;

    const std::string& language() const { return _language; }
    // Puts other texts in the place of all.
    void change(std::string language, const Value& data);

    bool has(std::string_view key) const { return _data.has(key); }
    // Without parameters the placeholders stay; a parameter that is missing leaves nothing. "!{key}" when there is no
    // such text.
    std::string t(std::string_view key, const Value& params = {}) const { return textOf(key, params, 0); }
    // With a text that stands in for a missing one, as it is.
    std::string st(std::string_view fallback, std::string_view key, const Value& params = {}) const
    {
        return has(key) ? t(key, params) : std::string(fallback);
    }
    // With the key of a text that stands in for a missing one.
    std::string or_(std::string_view key, std::string_view fallback, const Value& params = {}) const
    {
        return t(has(key) ? key : fallback, params);
    }

    // 1,234,567.5 and 1.23M, in the way of this language.
    std::string number(double value) const;
    std::string numberShort(double value) const;

    // Beside those for Number, NumberShort and Time; one of the same name takes the place of the former.
    void setFilters(Filters filters);

private:
    struct Placeholder;

    std::string textOf(std::string_view key, const Value& params, int depth) const;
    std::string fill(std::string_view text, const Value& params, int depth) const;
    std::string valueOf(const Placeholder& placeholder, const Value& params, int depth) const;
    std::string_view format(std::string_view key, std::string_view usual) const;

    std::string _language;
    Value _data;
    Filters _filters;
};

}
