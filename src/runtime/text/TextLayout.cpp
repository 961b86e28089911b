/*
 * Lays out formatted text in lines and finds places in it. setText() splits the text at line
 * breaks and shapes each paragraph into runs of glyphs, with marks where a line may end.
 * breakLines() then cuts the paragraphs into lines and gives the glyphs their places, and align()
 * moves the lines sideways. Glyphs stay in the order of the text; only their places follow the
 * reading direction. As setText() discards the lines, breakLines() has to follow before anything
 * asks for lines, carets or positions.
 */
#include "runtime/text/TextLayout.h"

#include "runtime/text/Characters.h"
#include "runtime/text/Fonts.h"

#include <fribidi.h>
#include <hb.h>
#include <unicode/ubrk.h>

#include <algorithm>
#include <memory>

namespace runtime {

// All characters before this one are read from left to right, and don't change with their neighbours.
constexpr char32_t FIRST_RIGHT_TO_LEFT = 0x590;
// Limits sizes set by a format, not a font's own size.
constexpr double LARGEST_SIZE = 2000;
// Stands in for control characters. It counts as blank and as invisible, so it starts no search
// for a font.
constexpr char32_t NOTHING = 0x200B;
// From this character on, words are not always parted by blanks.
constexpr char32_t FIRST_WITHOUT_BLANKS = 0xE00;

// Zero-width characters, joiners, direction controls and variation selectors, among others. They
// take the font of the character before them, so a font that lacks them does not split a run.
static bool isInvisible(char32_t character)
{
    return (character >= 0x200B && character <= 0x200F) || (character >= 0x2028 && character <= 0x202F)
        || (character >= 0x2060 && character <= 0x206F) || (character >= 0xFE00 && character <= 0xFE0F);
}

// The first test spares the lookup for the characters of most Western texts.
static bool isMark(char32_t character)
{
    if (character < FIRST_MARK)
        return false;
    const auto kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK
        || kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK;
}

void TextLayout::setText(std::u32string text, std::vector<Span> spans)
{
    // Replaces one character by one, so that the ends of the spans still fit.
    for (char32_t& character : text)
        character = character == '\t' ? U' ' : character < ' ' && character != '\n' ? NOTHING : character;

    // Keeps the paragraphs before the first change, which speeds up a text that only grows, such as a log.
    const bool alike = spans.size() == 1 && _spans.size() == 1 && spans[0].format == _spans[0].format;
    // The length of the common beginning, or 0 if the formats differ or there are several spans.
    // With a single span, the span numbers in the kept runs stay right.
    const auto same = std::size_t(alike ? std::ranges::mismatch(text, _text).in1 - text.begin() : 0);
    // A paragraph that ends exactly at the first difference may have grown, hence ">=": if "ab"
    // becomes "abc", `same` and `to` are both 2, and it is shaped again. From "a\nb" to "a\nbc",
    // the first paragraph is kept.
    const auto changed = std::ranges::find_if(_paragraphs, [&](const Paragraph& one) { return one.to >= same; });
    std::size_t from = 0;
    if (changed != _paragraphs.end()) {
        from = changed->from;
        // Glyphs and runs are stored paragraph by paragraph, so cutting both lists here drops just
        // those of the changed paragraph and its followers. This has to happen before erase(),
        // which makes `changed` invalid.
        _glyphs.resize(changed->firstGlyph);
        _runs.resize(changed->firstRun);
        _paragraphs.erase(changed, _paragraphs.end());
    }
    _text = std::move(text);
    _spans = std::move(spans);
    // Lines refer to glyphs by number and would now point to wrong ones.
    _lines.clear();
    if (_glyphs.empty())
        _glyphs.reserve(_text.size());
    // The line break itself belongs to no paragraph. An empty text has one empty paragraph, and
    // "a\n" has a second, empty one, so that the caret can stand there.
    while (true) {
        const std::size_t to = std::min(_text.find(U'\n', from), _text.size());
        shape({ std::uint32_t(from), std::uint32_t(to), std::uint32_t(_glyphs.size()), std::uint32_t(_runs.size()) });
        if (to == _text.size())
            break;
        from = to + 1;
    }
}

// Characters beyond the last span get its format. There must be at least one span.
std::uint32_t TextLayout::spanAt(std::size_t character) const
{
    const auto found = std::ranges::find_if(_spans, [&](const Span& span) { return span.end > character; });
    return std::uint32_t(std::min(found - _spans.begin(), std::ssize(_spans) - 1));
}

// What decides where a paragraph is cut into runs, for each of its characters. findFont() has to
// be called from the first character to the last, as it looks at the font before and may change
// it.
struct TextLayout::Traits {
    std::vector<FriBidiLevel> levels;
    std::vector<hb_script_t> scripts;
    std::vector<Ref<Font>> fonts;

    Traits(std::u32string_view text, Paragraph& paragraph, bool rightToLeft)
        : levels(text.size(), 0)
        , scripts(text.size(), HB_SCRIPT_COMMON)
        , fonts(text.size())
    {
        findScripts(text);
        // Without right-to-left characters all levels stay 0, and the costly analysis is left out.
        if (rightToLeft
            || std::ranges::any_of(text, [](char32_t character) { return character >= FIRST_RIGHT_TO_LEFT; }))
            findLevels(text, paragraph, rightToLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_ON);
    }

    // Blanks, digits, punctuation and marks take the script of the last letter before them, so "a,
    // b" stays one run. Before the first letter they remain common.
    void findScripts(std::u32string_view text)
    {
        hb_script_t last = HB_SCRIPT_COMMON;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const auto script = hb_unicode_script(hb_unicode_funcs_get_default(), text[i]);
            if (script != HB_SCRIPT_COMMON && script != HB_SCRIPT_INHERITED)
                last = script;
            scripts[i] = last;
        }
    }

    void findLevels(std::u32string_view text, Paragraph& paragraph, FriBidiParType base)
    {
        const auto* characters = reinterpret_cast<const FriBidiChar*>(text.data());
        const auto count = FriBidiStrIndex(text.size());
        std::vector<FriBidiCharType> types(text.size());
        std::vector<FriBidiBracketType> brackets(text.size());
        fribidi_get_bidi_types(characters, count, types.data());
        fribidi_get_bracket_types(characters, count, types.data(), brackets.data());
        // The result is 0 on failure; the paragraph then stays left to right. `base` goes in as
        // the wish and comes back as the direction found.
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &base, levels.data()))
            return;
        paragraph.level = FRIBIDI_IS_RTL(base) ? 1 : 0;
        // An odd level means right to left, and level 2 is, for example, a number within such
        // text. So a paragraph that is wholly right to left counts as mixed, too.
        paragraph.mixed = std::ranges::any_of(levels, [](FriBidiLevel level) { return level > 0; });
    }

    void findFont(std::u32string_view text, std::size_t at, const Ref<Font>& main, const TextFormat& format)
    {
        const char32_t character = text[at];
        const Ref<Font> former = at > 0 ? fonts[at - 1] : main;
        // A mark stays with the font of its letter where possible, since only glyphs of one run
        // are shaped together.
        if (isInvisible(character) || (isMark(character) && former->has(character)))
            fonts[at] = former;
        else if (main->has(character))
            fonts[at] = main;
        else
            fonts[at] = Fonts::shared().fontWith(character, format);
        // A letter gets the font of its mark.
        if (at > 0 && isMark(character) && fonts[at]->has(text[at - 1]))
            fonts[at - 1] = fonts[at];
    }
};

void TextLayout::shape(Paragraph paragraph)
{
    const auto text = std::u32string_view(_text).substr(paragraph.from, paragraph.to - paragraph.from);
    std::uint32_t span = spanAt(paragraph.from);
    const bool rightToLeft = _spans[span].format.rightToLeft;
    Ref<Font> main = Fonts::shared().fontFor(_spans[span].format);
    // The short way for most Western texts: one span, one font, no marks and nothing to reorder,
    // hence a single run at level 0.
    const bool plain = !rightToLeft && _spans[span].end >= paragraph.to
        && std::ranges::all_of(
            text, [&](char32_t character) { return character < FIRST_MARK && main->has(character); });
    if (plain) {
        shapeRun(paragraph.from, paragraph.to, main, span, 0);
    } else {
        // Also sets the paragraph's level and `mixed`, which place() needs later.
        Traits traits(text, paragraph, rightToLeft);
        std::vector<std::uint32_t> spans(text.size());
        for (std::size_t i = 0; i < text.size(); ++i) {
            // Spans may change in the middle of a paragraph, and the main font with them. The
            // direction stays that of the first span.
            if (_spans[span].end <= paragraph.from + i) {
                span = spanAt(paragraph.from + i);
                main = Fonts::shared().fontFor(_spans[span].format);
            }
            spans[i] = span;
            traits.findFont(text, i, main, _spans[span].format);
        }
        // Cuts the paragraph wherever span, font, level or script changes. The first character of
        // a run always agrees with itself, so every round moves on.
        for (std::size_t from = 0, to = 0; from < text.size(); from = to) {
            const auto goesOn = [&](std::size_t at) {
                return spans[at] == spans[from] && traits.fonts[at] == traits.fonts[from]
                    && traits.levels[at] == traits.levels[from] && traits.scripts[at] == traits.scripts[from];
            };
            while (to < text.size() && goesOn(to))
                ++to;
            shapeRun(paragraph.from + from, paragraph.from + to, traits.fonts[from], spans[from],
                std::uint8_t(traits.levels[from]));
        }
    }
    // Needs the paragraph's glyphs as the last ones in the list, so it comes after all its runs
    // and before the next paragraph.
    markBreaks(paragraph);
    _paragraphs.push_back(paragraph);
}

static double sizeOf(const TextFormat& format, const Font& font)
{
    return format.size > 0 ? std::min(format.size, LARGEST_SIZE) : font.size();
}

void TextLayout::shapeRun(std::size_t from, std::size_t to, Ref<Font> font, std::uint32_t span, std::uint8_t level)
{
    // Static, so that its memory is used again.
    static std::vector<Font::Glyph> shaped;
    shaped.clear();
    font->shape(_text, from, to, level % 2, shaped);
    const TextFormat& format = _spans[span].format;
    // Uses the size of the format's own font, even if this run is drawn with a substitute, so that
    // foreign letters are as large as their neighbours.
    const double size = sizeOf(format, *Fonts::shared().fontFor(format));
    // The shaped values are relative to the size of the text, and become lengths here.
    for (Font::Glyph& glyph : shaped) {
        glyph.advance *= float(size);
        glyph.x *= float(size);
        glyph.y *= float(size);
        // The run is added after its glyphs, so the present number of runs is its index.
        _glyphs.push_back({ glyph, 0, std::uint32_t(_runs.size()), false });
    }
    _runs.push_back({ std::move(font), size, span, level });
}

// Returns the positions at which a line may end, in texts whose words are not parted by blanks.
static std::vector<bool> breaksWithin(std::u32string_view text)
{
    struct Close {
        void operator()(UBreakIterator* breaks) const { ubrk_close(breaks); }
    };
    UErrorCode error = U_ZERO_ERROR;
    static const std::unique_ptr<UBreakIterator, Close> breaks(ubrk_open(UBRK_LINE, "", nullptr, 0, &error));
    std::vector<bool> marks(text.size() + 1);
    // Without ICU's rules no place is marked, and breakLines() has to split between letters.
    if (!breaks)
        return marks;
    std::u16string units;
    // ICU counts in UTF-16 units. This holds the number of the character for each unit, because
    // characters from 0x10000 on take two.
    std::vector<std::size_t> places;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char32_t character = text[i];
        if (character >= 0x10000) {
            // 0xD7C0 is 0xD800 less 0x10000 >> 10. For 0x1F600 this gives 0xD83D, and the second
            // half below is 0xDE00.
            units += char16_t(0xD7C0 + (character >> 10));
            places.push_back(i);
        }
        units += character >= 0x10000 ? char16_t(0xDC00 | (character & 0x3FF)) : char16_t(character);
        places.push_back(i);
    }
    // The end of the text is reported as a place, too, and needs an entry.
    places.push_back(text.size());
    ubrk_setText(breaks.get(), units.data(), int(units.size()), &error);
    for (int at = ubrk_first(breaks.get()); at != UBRK_DONE; at = ubrk_next(breaks.get()))
        marks[places[std::size_t(at)]] = true;
    return marks;
}

// Sets `mayBreak` on glyphs before which a new line may start. Texts with characters from
// FIRST_WITHOUT_BLANKS on follow ICU's rules, all others the simple ones below.
void TextLayout::markBreaks(const Paragraph& paragraph)
{
    const auto text = std::u32string_view(_text).substr(paragraph.from, paragraph.to - paragraph.from);
    std::vector<bool> marks;
    if (std::ranges::any_of(text, [](char32_t character) { return character >= FIRST_WITHOUT_BLANKS; }))
        marks = breaksWithin(text);
    const auto isLetter = [](char32_t character) { return character > '@'; };
    std::uint32_t former = paragraph.from;
    for (std::size_t i = paragraph.firstGlyph; i < _glyphs.size(); ++i) {
        const std::uint32_t at = _glyphs[i].character;
        // Skips further glyphs of the same character, which must not be parted, and the
        // paragraph's first character, which has none before it.
        if (at == std::exchange(former, at))
            continue;
        const char32_t last = _text[at - 1];
        // Breaks after the last of several blanks, and after a hyphen between letters:
        // "well-known" may break before the "k", but "3-4" and "-x" stay whole.
        _glyphs[i].mayBreak = !marks.empty() ? marks[at - paragraph.from]
                                             : (last == ' ' && _text[at] != ' ')
                || (last == '-' && isLetter(_text[at]) && at >= paragraph.from + 2 && isLetter(_text[at - 2]));
    }
}

bool TextLayout::isBlank(const Glyph& glyph) const
{
    const char32_t character = _text[glyph.character];
    return character == ' ' || character == 0x3000 || character == NOTHING;
}

// Fills each line with as many words as fit. Returns false if a word had to be split or a single
// letter is wider than the room, so that a caller can tell that the text does not really fit.
bool TextLayout::breakLines(double room)
{
    // Sums of widths are not exact.
    room += 1e-3;
    bool whole = true;
    _lines.clear();
    for (std::size_t i = 0; i < _paragraphs.size(); ++i) {
        const Paragraph& paragraph = _paragraphs[i];
        const auto end = std::uint32_t(i + 1 < _paragraphs.size() ? _paragraphs[i + 1].firstGlyph : _glyphs.size());
        // `start` is the line's first glyph, `word` the last place to break and `letter` the first
        // glyph of the present character. `pen` and the two widths count from the line's start.
        std::uint32_t start = paragraph.firstGlyph, word = start;
        double pen = 0, beforeWord = 0, beforeLetter = 0;
        for (std::uint32_t at = start, letter = start; at < end; ++at) {
            const Glyph& glyph = _glyphs[at];
            if (glyph.character != _glyphs[letter].character || at == start) {
                letter = at;
                beforeLetter = pen;
            }
            if (glyph.mayBreak) {
                word = at;
                beforeWord = pen;
            }
            // May run twice for one glyph. With room 10, letters of 4 and "i " of 2, "i mmm"
            // breaks before the first m, which leaves 8 + 4, still too wide; the second round
            // splits the word. `letter > start` keeps at least one character on each line, and
            // blanks never cause a break.
            while (pen + glyph.advance > room && letter > start && !isBlank(glyph)) {
                // No place to break since the line's start, so the word is split before the
                // present character, with all its glyphs.
                if (word <= start) {
                    whole = false;
                    word = letter;
                    beforeWord = beforeLetter;
                }
                endLine(paragraph, start, word);
                start = word;
                // What lies behind the break moves to the new line, so its widths count from
                // there.
                pen -= beforeWord;
                beforeLetter -= beforeWord;
                beforeWord = 0;
            }
            whole = whole && (pen + glyph.advance <= room || isBlank(glyph));
            pen += glyph.advance;
        }
        // Also gives an empty paragraph its empty line.
        endLine(paragraph, start, end);
    }
    return whole;
}

void TextLayout::endLine(const Paragraph& paragraph, std::uint32_t first, std::uint32_t end)
{
    // The next glyph may belong to the next paragraph or not exist. The line then ends with its
    // paragraph, before the line break.
    const auto characterOf = [&](std::uint32_t glyph, std::uint32_t beyond) {
        return glyph < _glyphs.size() && _glyphs[glyph].character < paragraph.to ? _glyphs[glyph].character : beyond;
    };
    Line line { first, end, first == end ? paragraph.from : _glyphs[first].character, characterOf(end, paragraph.to), 0,
        0, height(), 0, 0 };
    // Takes the size from the font of the format, so that letters from other fonts do not push the lines apart.
    const auto makeRoom = [&](std::uint32_t span) {
        const TextFormat& format = _spans[span].format;
        const Ref<Font> font = Fonts::shared().fontFor(format);
        const double size = sizeOf(format, *font);
        line.ascent = std::max(line.ascent, font->ascent() * size);
        line.height = std::max(line.height, font->lineHeight() * size);
    };
    // An empty line has no glyphs to ask, so it gets its height from the format at its position.
    if (first == end || _spans.size() == 1) {
        makeRoom(spanAt(line.from));
    } else {
        for (std::uint32_t run = _glyphs[first].run; run <= _glyphs[end - 1].run; ++run)
            makeRoom(_runs[run].span);
    }
    line.width = place(paragraph, first, end);
    _lines.push_back(line);
}

// Gives the glyphs of a line their places, counted from its left edge, and returns its width.
// Blanks at the end get places for the caret, but do not count, or centred lines would look
// shifted.
double TextLayout::place(const Paragraph& paragraph, std::uint32_t first, std::uint32_t end)
{
    std::uint32_t visibleEnd = end;
    while (visibleEnd > first && isBlank(_glyphs[visibleEnd - 1]))
        --visibleEnd;
    if (paragraph.mixed)
        return placeMixed(paragraph, first, end, visibleEnd);
    double pen = 0, width = 0;
    for (std::uint32_t at = first; at < end; ++at) {
        _glyphs[at].place = float(pen);
        pen += _glyphs[at].advance;
        if (at < visibleEnd)
            width = pen;
    }
    return width;
}

// Orders the runs as they are seen. They are first cut into pieces that lie in this line, since a
// run may go on over several lines.
double TextLayout::placeMixed(
    const Paragraph& paragraph, std::uint32_t first, std::uint32_t end, std::uint32_t visibleEnd)
{
    struct Piece {
        std::uint32_t first;
        std::uint32_t end;
        std::uint8_t level;
    };
    std::vector<Piece> pieces;
    for (std::uint32_t at = first; at < visibleEnd; ++at) {
        if (at == first || _glyphs[at].run != _glyphs[at - 1].run)
            pieces.push_back({ at, at, _runs[_glyphs[at].run].level });
        pieces.back().end = at + 1;
    }
    // Blanks at the end of the line hang over its edge.
    pieces.push_back({ visibleEnd, end, paragraph.level });

    std::uint8_t highest = 0;
    for (const Piece& piece : pieces)
        highest = std::max(highest, piece.level);
    // From the highest level down, turns round each sequence of pieces of at least that level.
    // With levels 1, 2, 1, the pieces A B C stay at level 2 and become C B A at level 1.
    for (std::uint8_t level = highest; level > 0; --level) {
        const auto turned = [&](const Piece& piece) { return piece.level >= level; };
        for (auto from = pieces.begin(); from != pieces.end();) {
            from = std::find_if(from, pieces.end(), turned);
            const auto to = std::find_if_not(from, pieces.end(), turned);
            std::reverse(from, to);
            from = to;
        }
    }

    double hanging = 0, pen = 0;
    for (std::uint32_t at = visibleEnd; at < end; ++at)
        hanging += _glyphs[at].advance;
    // In a right-to-left paragraph the hanging blanks come out leftmost. Starting below 0 puts the
    // visible part at 0.
    if (paragraph.level % 2)
        pen = -hanging;
    const double start = pen;
    for (const Piece& piece : pieces) {
        for (std::uint32_t i = 0; i < piece.end - piece.first; ++i) {
            // Pieces of odd level are walked from their last glyph, as the steps above turned only
            // whole pieces.
            Glyph& glyph = _glyphs[piece.level % 2 ? piece.end - 1 - i : piece.first + i];
            glyph.place = float(pen);
            pen += glyph.advance;
        }
    }
    return pen - start - hanging;
}

// Needs the widths from breakLines(), and has to be called again after it, as that makes new
// lines.
void TextLayout::align(double room, HorizontalAlign align)
{
    for (Line& line : _lines)
        line.left = before(align, room - line.width);
}

double TextLayout::width() const
{
    double width = 0;
    for (const Line& line : _lines)
        width = std::max(width, line.width);
    return width;
}

// In the order of the text, not from left to right. The view is valid until the next setText().
std::span<const TextLayout::Glyph> TextLayout::glyphs(const Line& line) const
{
    return std::span(_glyphs).subspan(line.firstGlyph, line.endGlyph - line.firstGlyph);
}

// Finds the last line that starts at or before the character. The position of a line break thus
// belongs to the line it ends. There must be at least one line.
const TextLayout::Line& TextLayout::lineOf(std::size_t character) const
{
    const auto after
        = std::ranges::upper_bound(_lines, character, {}, [](const Line& line) { return std::size_t(line.from); });
    return after == _lines.begin() ? *after : after[-1];
}

// Returns the edge where reading the character begins, then the one where it ends. In
// right-to-left text the first is thus the larger.
std::pair<double, double> TextLayout::edges(const Line& line, std::size_t character) const
{
    const auto all = glyphs(line);
    if (all.empty())
        return { line.left, line.left };
    // Ends up behind the last glyph that starts at or before the character, which the steps below
    // take as the glyph that shows it.
    auto end
        = std::ranges::upper_bound(all, character, {}, [](const Glyph& glyph) { return std::size_t(glyph.character); });
    if (end == all.begin())
        ++end;
    const std::uint32_t shown = end[-1].character;
    double left = end[-1].place, right = left + end[-1].advance;
    // A letter and its marks may be several glyphs; their outermost edges count.
    for (auto at = end; at != all.begin() && at[-1].character == shown; --at) {
        left = std::min(left, double(at[-1].place));
        right = std::max(right, double(at[-1].place) + at[-1].advance);
    }
    const bool turned = run(end[-1]).level % 2;
    // If a glyph shows several characters, each has a part of it.
    const std::size_t next = end == all.end() ? line.to : end->character;
    // If one glyph of width 12 shows characters 3 to 5, each part is 4 wide, and character 4
    // reaches from 4 to 8.
    const double part = (right - left) / double(std::max<std::size_t>(next - shown, 1));
    // The inner minimum keeps the unsigned difference from wrapping if the character lies before
    // the first glyph.
    const double from = part * double(std::min(character, next) - std::min<std::size_t>(shown, character));
    const double first = turned ? right - from : left + from;
    return { line.left + first, line.left + (turned ? first - part : first + part) };
}

Rectangle TextLayout::caret(std::size_t character) const
{
    const Line& line = lineOf(character);
    // Behind the last character there is no glyph to ask, so the caret stands at the far edge of
    // the last one.
    const bool atEnd = character >= line.to && line.to > line.from;
    const double x = atEnd ? edges(line, line.to - 1).second : edges(line, character).first;
    return { x, line.top, 0, line.height };
}

std::size_t TextLayout::characterAt(Point point) const
{
    // A point above the text falls in the first line, one below it in the last.
    auto line = std::ranges::find_if(_lines, [&](const Line& one) { return point.y < one.top + one.height; });
    if (line == _lines.end())
        --line;
    // In a line that was broken, the position behind the last character belongs to the next line.
    const bool broken = line + 1 != _lines.end() && line[1].from == line->to;
    std::size_t nearest = line->from;
    // Compares all caret positions of the line, as in mixed text they do not run steadily in one
    // direction.
    double distance = HUGE_VAL;
    for (std::size_t at = line->from; at <= line->to - (broken && line->to > line->from ? 1 : 0);
        at = caretBehind(at)) {
        const double off = std::abs(caret(at).x - point.x);
        if (off < distance) {
            distance = off;
            nearest = at;
        }
        // caretBehind() stays at the end of the text, so the loop would not end without this.
        if (at == _text.size())
            break;
    }
    return nearest;
}

// Steps over all characters that share a glyph at once. A line break has no glyph and is handled
// apart: in "a\nb" the caret goes from 2 to 1, then to 0.
std::size_t TextLayout::caretBefore(std::size_t character) const
{
    const auto found = std::ranges::lower_bound(
        _glyphs, character, {}, [](const Glyph& glyph) { return std::size_t(glyph.character); });
    const std::size_t former = found == _glyphs.begin() ? 0 : found[-1].character;
    return character == 0 ? 0 : _text[character - 1] == '\n' ? character - 1 : former;
}

std::size_t TextLayout::caretBehind(std::size_t character) const
{
    if (character >= _text.size() || _text[character] == '\n')
        return std::min(character + 1, _text.size());
    const auto found = std::ranges::upper_bound(
        _glyphs, character, {}, [](const Glyph& glyph) { return std::size_t(glyph.character); });
    const std::size_t next = found == _glyphs.end() ? _text.size() : found->character;
    // Stops at a line break before the next glyph: in "a\nb" the glyph after "a" is at 2, but the
    // caret goes to 1.
    return std::min(next, _text.find(U'\n', character));
}

}
