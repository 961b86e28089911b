#pragma once

#include "runtime/text/Font.h"
#include "runtime/text/TextFormat.h"

#include <span>

namespace runtime {

// Puts the letters of a text in lines. Positions in the text count characters. After setText(), call breakLines() and
// then align(); everything else needs the lines.
class TextLayout {
public:
    // A part of the text with one format. It begins at the end of the span before it. Even an empty text needs one.
    struct Span {
        std::size_t end;
        TextFormat format;
        bool operator==(const Span&) const = default;
    };
    struct Glyph : Font::Glyph {
        float place; // x, from the left end of the line
        std::uint32_t run;
        bool mayBreak; // whether a line may end in front of this glyph
    };
    // Neighbouring glyphs with one font, format and direction.
    struct Run {
        Ref<Font> font;
        double size;
        std::uint32_t span;
        std::uint8_t level; // odd if it is read from right to left
    };
    struct Line {
        std::uint32_t firstGlyph;
        std::uint32_t endGlyph;
        std::uint32_t from; // position of the first character
        std::uint32_t to; // position behind the last character, not counting a line feed
        double left; // x; 0 until align()
        double width; // without the blanks at its end
        double top;
        double ascent;
        double height;
    };

    void setText(std::u32string text, std::vector<Span> spans);
    const std::u32string& text() const { return _text; }

    // Breaks a word only if it is wider than the room, and then returns false.
    bool breakLines(double room);
    void align(double room, HorizontalAlign align);

    double width() const;
    double height() const { return _lines.empty() ? 0 : _lines.back().top + _lines.back().height; }
    const std::vector<Line>& lines() const { return _lines; }
    std::span<const Glyph> glyphs(const Line& line) const;
    const Run& run(const Glyph& glyph) const { return _runs[glyph.run]; }
    const Span& span(const Run& run) const { return _spans[run.span]; }

    // Returns the line in which the caret in front of a character stands.
    const Line& lineOf(std::size_t character) const;
    // Returns the place of the caret in front of a character.
    Rectangle caret(std::size_t character) const;
    // Returns the character in front of which the caret is nearest to a point.
    std::size_t characterAt(Point point) const;
    // Return the position to which the caret moves back or on from another position. It never stands inside a letter
    // that consists of several characters.
    std::size_t caretBefore(std::size_t character) const;
    std::size_t caretBehind(std::size_t character) const;

private:
    struct Paragraph {
        std::uint32_t from;
        std::uint32_t to;
        std::uint32_t firstGlyph;
        std::uint32_t firstRun;
        std::uint8_t level = 0;
        bool mixed = false; // not all is read from left to right
    };
    // The direction, script and font of each character of a paragraph.
    struct Traits;

    void shape(Paragraph paragraph);
    void shapeRun(std::size_t from, std::size_t to, Ref<Font> font, std::uint32_t span, std::uint8_t level);
    void markBreaks(const Paragraph& paragraph);
    void endLine(const Paragraph& paragraph, std::uint32_t first, std::uint32_t end);
    // Set the places of the glyphs on their line, and return its width without the blanks at its end.
    double place(const Paragraph& paragraph, std::uint32_t first, std::uint32_t end);
    double placeMixed(const Paragraph& paragraph, std::uint32_t first, std::uint32_t end, std::uint32_t visibleEnd);

    std::uint32_t spanAt(std::size_t character) const;
    bool isBlank(const Glyph& glyph) const;
    // Returns both edges of the letter that shows a character, in the order of reading.
    std::pair<double, double> edges(const Line& line, std::size_t character) const;

    std::u32string _text;
    std::vector<Span> _spans;
    std::vector<Paragraph> _paragraphs;
    std::vector<Run> _runs;
    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines;
};

}
