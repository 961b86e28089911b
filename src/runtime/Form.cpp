/*
 * Converts between records and form text, escaping and unescaping names and values byte by byte.
 * writeForm() builds on encodeUri() and readForm() on decodeUri(), which also work alone. Writing
 * gives "%20" for a space, while reading takes both "%20" and "+".
 */
#include "runtime/Form.h"

#include "runtime/DataError.h"

#include <algorithm>
#include <charconv>

namespace runtime {

constexpr std::string_view PLAIN = "-_.!~*'()";

std::string encodeUri(std::string_view text)
{
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string encoded;
    encoded.reserve(text.size());
    for (const char c : text) {
        const bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        if (letter || PLAIN.find(c) != PLAIN.npos) {
            encoded += c;
            continue;
        }
        const auto byte = std::uint8_t(c);
        // The upper and lower four bits each pick a digit: "/" is 0x2F and gives "%2F".
        encoded += { '%', DIGITS[byte >> 4], DIGITS[byte & 15] };
    }
    return encoded;
}

std::string decodeUri(std::string_view text)
{
    std::string decoded;
    decoded.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '%') {
            decoded += text[i];
            continue;
        }
        // May be shorter than two characters at the end of the text, which the size check below
        // catches.
        const auto digits = text.substr(i + 1, 2);
        std::uint8_t byte = 0;
        const auto end = std::from_chars(digits.data(), digits.data() + digits.size(), byte, 16).ptr;
        if (digits.size() != 2 || end != digits.data() + 2)
            throw DataError("Broken escape in an address.");
        decoded += char(byte);
        // Skips the two digits; the loop itself steps over the "%".
        i += 2;
    }
    return decoded;
}

std::string writeForm(const Value& fields)
{
    std::string form;
    for (const auto& [name, value] : fields.entries()) {
        if (!form.empty())
            form += '&';
        form += encodeUri(name) + '=' + encodeUri(value.isText() ? value.text() : value.toText());
    }
    return form;
}

Value readForm(std::string_view form)
{
    auto fields = Value::record();
    std::string spaced(form);
    // Must come before decoding, or an escaped plus, "%2B", would turn into a space, too.
    std::ranges::replace(spaced, '+', ' ');
    for (std::string_view rest = spaced; !rest.empty();) {
        const auto field = rest.substr(0, rest.find('&'));
        rest.remove_prefix(std::min(field.size() + 1, rest.size()));
        // Splits at the first "=", so "a=b=c" gives "b=c" for "a". A field without one gets an
        // empty text.
        const auto equals = std::min(field.find('='), field.size());
        if (!field.empty())
            fields.set(decodeUri(field.substr(0, equals)), decodeUri(field.substr(std::min(equals + 1, field.size()))));
    }
    return fields;
}

}
