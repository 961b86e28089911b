#include "core/Redaction.h"

#include <algorithm>
#include <array>

namespace core {

// The names of secrets at the server, the social network and the stores. "c" is the login code.
constexpr std::array<std::string_view, 18> SECRETS { "c", "sid", "deviceId", "verif", "password", "loginC",
    "facebookAuth", "pushToken", "token", "accessToken", "access_token", "signed_request", "receipt", "signature",
    "signedData", "purchaseToken", "jsonData", "transactionReceipt" };

static bool isNameLetter(char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; }

// Returns the position after a quote, if there is one. JSON inside a text has its quotes escaped, once for each level.
static std::size_t skipQuote(std::string_view text, std::size_t at)
{
    const auto quote = text.find_first_not_of('\\', at);
    return quote != std::string_view::npos && text[quote] == '"' ? quote + 1 : at;
}

// Returns the end of a quoted text: the next quote that is escaped like the first.
static std::size_t endOfQuoted(std::string_view text, std::size_t at, std::size_t inside)
{
    const auto quote = text.substr(at, inside - at);
    for (auto end = text.find(quote, inside); end != std::string_view::npos; end = text.find(quote, end + 1))
        if (text[end - 1] != '\\')
            return end + quote.size();
    return text.size();
}

static std::size_t endOfNested(std::string_view text, std::size_t at)
{
    for (int depth = 0; at < text.size(); ++at) {
        if (const auto inside = skipQuote(text, at); inside != at)
            at = endOfQuoted(text, at, inside) - 1;
        else if (text[at] == '{' || text[at] == '[')
            ++depth;
        else if ((text[at] == '}' || text[at] == ']') && --depth == 0)
            return at + 1;
    }
    return text.size();
}

static std::size_t endOfValue(std::string_view text, std::size_t at)
{
    if (const auto inside = skipQuote(text, at); inside != at)
        return endOfQuoted(text, at, inside);
    if (text[at] == '{' || text[at] == '[')
        return endOfNested(text, at);
    return std::min(text.find_first_of("&,;}] \t\n\\\"", at), text.size());
}

std::string redact(std::string_view text)
{
    std::string shown;
    std::size_t copied = 0;
    for (std::size_t at = 0; at < text.size();) {
        if (!isNameLetter(text[at])) {
            ++at;
            continue;
        }
        const auto start = at;
        while (at < text.size() && isNameLetter(text[at]))
            ++at;
        if (std::ranges::find(SECRETS, text.substr(start, at - start)) == SECRETS.end())
            continue;
        auto value = skipQuote(text, at);
        if (value >= text.size() || (text[value] != ':' && text[value] != '='))
            continue;
        value = text.find_first_not_of(' ', value + 1);
        if (value == std::string_view::npos)
            break;
        at = endOfValue(text, value);
        shown.append(text.substr(copied, value - copied)).append("***");
        copied = at;
    }
    return shown.append(text.substr(copied));
}

}
