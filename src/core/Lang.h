#pragma once

#include "core/Forward.h"
#include "runtime/Fn.h"
#include "runtime/Value.h"

#include <map>

namespace core {

// The texts of one language by their keys. A text may hold {name} for a parameter, {name:Filter} for one that a filter
// writes, and {a.key:Lang} for another text, which gets the same parameters.
class Lang {
public:
    using Filters = std::map<std::string, Fn<std::string(const Value& value)>, std::less<>>;

    explicit Lang(std::string language, const Value& data = {});
    Lang(const Lang&) = delete;
    Lang& operator=(const Lang&) = delete;

    // Returns the language of this device as two letters.
    static std::string deviceLanguage() { return getLanguageFn(); }
    // Finds out the language for deviceLanguage(). Can be replaced.
    static Fn<std::string()> getLanguageFn;

    const std::string& language() const { return _language; }
    // Replaces the language and all texts.
    void change(std::string language, const Value& data);

    bool has(std::string_view key) const { return _data.has(key); }
    // Returns the text of a key, or "!{key}" if there is none or it is empty. A missing parameter leaves its place
    // empty. Without any parameters, placeholders stay as they are, unless the text includes another text.
    std::string t(std::string_view key, const Value& params = {}) const { return textOf(key, params, 0); }
    // Returns the text of a key, or the fallback text if the key is missing.
    std::string st(std::string_view fallback, std::string_view key, const Value& params = {}) const
    {
        return has(key) ? t(key, params) : std::string(fallback);
    }
    // Returns the text of a key, or that of the fallback key if the key is missing.
    std::string or_(std::string_view key, std::string_view fallback, const Value& params = {}) const
    {
        return t(has(key) ? key : fallback, params);
    }

    // Write numbers by the rules of this language: 1,234,567.5 and 1.23M.
    std::string number(double value) const;
    std::string numberShort(double value) const;

    // Adds filters to the present ones, at first Number, NumberShort and Time. Replaces filters of the same name.
    void setFilters(Filters filters);

private:
    struct Placeholder;

    std::string textOf(std::string_view key, const Value& params, int depth) const;
    std::string fill(std::string_view text, const Value& params, int depth) const;
    std::string valueOf(const Placeholder& placeholder, const Value& params, int depth) const;
    // Returns the text of a key that tells how to write numbers, or the usual text.
    std::string_view format(std::string_view key, std::string_view usual) const;

    std::string _language;
    Value _data;
    Filters _filters;
};

}
