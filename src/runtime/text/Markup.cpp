/*
 * Turns text with simple tags into plain characters and a list of formatted spans. Reader consumes
 * the source from the front: plain stretches are copied, known tags change a stack of open
 * formats, and entities become single characters. Before a tag opens or closes, the text since the
 * last span is closed off with the format on top of the stack. Whatever cannot be read as a tag or
 * entity stays in the text.
 */
#include "runtime/text/Markup.h"

#include "runtime/Text.h"
#include "runtime/text/Characters.h"

#include <charconv>

namespace runtime {

constexpr std::uint32_t LARGEST_LETTERS = 500;

namespace {

    constexpr std::pair<std::string_view, char32_t> ENTITIES[] { { "lt", '<' }, { "gt", '>' }, { "amp", '&' },
        { "quot", '"' }, { "apos", '\'' }, { "nbsp", 0xA0 } };

    // Returns the value of an attribute such as color="#FF0000".
    std::string_view attribute(std::string_view tag, std::string_view name)
    {
        // Goes on searching until the name stands behind a blank and right before a "=", so that
        // "color" is not found inside "bgcolor".
        for (std::size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
            const std::size_t sign = at + name.size();
            if (at == 0 || tag[at - 1] != ' ' || sign + 1 >= tag.size() || tag[sign] != '=')
                continue;
            const char quote = tag[sign + 1];
            // A value without quotes ends at the next blank or with the tag.
            if (quote != '"' && quote != '\'')
                return tag.substr(sign + 1, tag.find(' ', sign) - sign - 1);
            return tag.substr(sign + 2, tag.find(quote, sign + 2) - sign - 2);
        }
        return {};
    }

    // Leaves the number as it is if the text does not begin with a digit of the base, so callers
    // preset the value that shall then hold. Reading stops at the first other character: "12px"
    // gives 12, "+2" changes nothing.
    void read(std::string_view text, std::uint32_t& number, int base = 10)
    {
        std::from_chars(text.data(), text.data() + text.size(), number, base);
    }

    // The lowest entry of the stack is the format of the whole text. It has no name and is never
    // closed, so there is always a format on top.
    class Reader {
    public:
        Reader(std::string_view source, const TextFormat& format)
            : _rest(source)
            , _open { { "", format } }
        {
        }

        Markup read()
        {
            while (!_rest.empty()) {
                const std::size_t plain = std::min(_rest.find_first_of("<&"), _rest.size());
                add(toCharacters(_rest.substr(0, plain)));
                _rest.remove_prefix(plain);
                // A "<" or "&" that starts nothing known becomes text itself. As it is removed
                // here, each round shortens the rest and the loop ends.
                if (!_rest.empty() && !(_rest[0] == '<' ? takeTag() : takeEntity())) {
                    add({ char32_t(_rest[0]) });
                    _rest.remove_prefix(1);
                }
            }
            endSpan(true);
            return std::move(_markup);
        }

    private:
        struct Open {
            std::string name;
            TextFormat format;
        };

        void add(const std::u32string& text)
        {
            if (text.empty())
                return;
            // The line break after a closed paragraph waits until more text comes, so that a final
            // </p> leaves no empty line at the end.
            if (std::exchange(_paragraphEnded, false))
                _markup.text += '\n';
            _markup.text += text;
        }

        bool takeEntity()
        {
            const std::size_t end = _rest.find(';');
            // A semicolon further away is taken to belong to the text, not to this "&".
            if (end == _rest.npos || end > 10)
                return false;
            const std::string_view name = _rest.substr(1, end - 1);
            char32_t character = 0;
            for (const auto& [known, sign] : ENTITIES)
                character = name == known ? sign : character;
            if (name.starts_with('#')) {
                const bool hexadecimal = name.size() > 1 && name[1] == 'x';
                std::uint32_t number = 0;
                // The namespace is needed because the member read() hides the function.
                runtime::read(name.substr(hexadecimal ? 2 : 1), number, hexadecimal ? 16 : 10);
                // Surrogates and numbers beyond Unicode's last character, 0x10FFFF, become 0,
                // which means failure below.
                character = number < 0xD800 || (number >= 0xE000 && number < 0x110000) ? number : 0;
            }
            if (!character)
                return false;
            add({ character });
            _rest.remove_prefix(end + 1);
            return true;
        }

        bool takeTag()
        {
            const std::size_t end = _rest.find('>');
            if (end == _rest.npos)
                return false;
            std::string_view tag = _rest.substr(1, end - 1);
            const bool closes = tag.starts_with('/');
            tag.remove_prefix(closes ? 1 : 0);
            // The name ends at a blank or slash, so "br/" is read as "br". In "a < b > c" the name
            // is empty, and the "<" stays text.
            const std::string name = toLower(tag.substr(0, std::min(tag.find_first_of(" /"), tag.size())));
            if (name != "b" && name != "i" && name != "u" && name != "p" && name != "br" && name != "font"
                && name != "a")
                return false;
            _rest.remove_prefix(end + 1);
            if (name == "br")
                add(U"\n");
            else if (closes)
                close(name);
            else
                open(name, tag);
            return true;
        }

        void open(const std::string& name, std::string_view tag)
        {
            // Must come before the new format is pushed, as the text so far still has the old one.
            endSpan();
            Open next { name, _open.back().format };
            // Formats are only added to, so that an <i> inside a <b> gives both.
            next.format.bold |= name == "b";
            next.format.italic |= name == "i";
            next.format.underline |= name == "u" || name == "a";
            if (name == "font")
                setFont(next.format, tag);
            if (name == "p")
                startParagraph();
            _open.push_back(std::move(next));
        }

        // Closes a tag, and those that were left open inside it.
        void close(const std::string& name)
        {
            std::size_t at = _open.size() - 1;
            while (at > 0 && _open[at].name != name)
                --at;
            // A closing tag without an opening one has no effect.
            if (at == 0)
                return;
            // Must come before the stack shrinks, while the inner format is still on top.
            // "<b><i>x</b>" thus shows x in both styles, then closes both tags.
            endSpan();
            _open.resize(at, {});
            _paragraphEnded |= name == "p";
        }

        static void setFont(TextFormat& format, std::string_view tag)
        {
            if (const auto face = attribute(tag, "face"); !face.empty())
                format.font = face;
            if (const auto color = attribute(tag, "color"); color.starts_with('#'))
                runtime::read(color.substr(1), format.color, 16);
            std::uint32_t size = 0;
            runtime::read(attribute(tag, "size"), size);
            // A missing or unreadable size is still 0 here and keeps that of the surrounding text.
            if (size >= 1)
                format.size = std::min(size, LARGEST_LETTERS);
        }

        void startParagraph()
        {
            // Adds no second break if a <br> has just made one. The waiting break of a former </p>
            // is dropped, as this one replaces it.
            if (!_markup.text.empty() && _markup.text.back() != '\n')
                _markup.text += '\n';
            _paragraphEnded = false;
        }

        void endSpan(bool last = false)
        {
            const std::size_t end = _markup.text.size();
            const bool first = _markup.spans.empty();
            // Skips empty spans, so the ends of the spans always rise: "a<b>b</b>" gives 1 and 2.
            // Only an empty text gets a span of length 0, because a layout needs at least one.
            if (first ? last || end > 0 : end > _markup.spans.back().end)
                _markup.spans.push_back({ end, _open.back().format });
        }

        std::string_view _rest;
        std::vector<Open> _open;
        Markup _markup;
        bool _paragraphEnded = false;
    };

}

Markup readMarkup(std::string_view source, const TextFormat& format) { return Reader(source, format).read(); }

}
