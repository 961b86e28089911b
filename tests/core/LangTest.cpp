/*
 * Checks how texts, numbers and days come out in a language, and how forbidden words are found and
 * masked. One shared table feeds most of the Lang tests: Lang looks a text up and fills its
 * placeholders, and LangUtils builds money, counts, days and titles from the texts and separators
 * that a Lang holds. The filter tests need no language.
 */
#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/ObscenityFilter.h"
#include "runtime/text/Characters.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace core;

// "all" mixes valid placeholders with malformed ones, and "loop" refers to itself, so it can't be
// filled to an end.
static const Value TEXTS = Value::record({
    { "join", "{member} has joined the guild." },
    { "empty", "" },
    { "ask", "Aidez-moi  !\r\nVite" },
    { "all", "{a}|{a:Number}|{a:NumberShort}|{a:Time}|{a:Unknown}|{a-b}|{a }|{}|{a:}|{a.b}|{" },
    { "nested", "[{name}] {team.name:Lang} {gone:Lang}" },
    { "team.name", "Team {name}" },
    { "loop", "{loop:Lang}{loop:Lang}" },
    { "outer", "<{loop:Lang}>" },
    { "null", nullptr },
});

TEST(Lang, FillsPlaceholders)
{
    Lang lang("en", TEXTS);
    EXPECT_EQ(lang.t("join"), "{member} has joined the guild.");
    EXPECT_EQ(lang.t("join", { { "member", "{x}" } }), "{x} has joined the guild.");
    EXPECT_EQ(lang.t("join", { { "member", "אב" } }), isolated("אב") + " has joined the guild.");
    EXPECT_EQ(lang.t("join", { { "member", 0 } }), "0 has joined the guild.");
    EXPECT_EQ(lang.t("join", { { "member", nullptr } }), " has joined the guild.");
    EXPECT_EQ(lang.t("join", Value::record()), " has joined the guild.");
    // 7384500 as Time is 7384.5 seconds, so 2:03:04 with the half second dropped. An unknown
    // filter gives the plain value, and malformed braces such as {a-b} or {a:} stay as they are.
    EXPECT_EQ(lang.t("all", { { "a", 7384500 }, { "a.b", "c" } }),
        "7384500|7,384,500|7.38M|2:03:04|7384500|{a-b}|{a }|{}|{a:}|c|{");
    EXPECT_EQ(lang.t("nested"), "[] Team  !{gone}");
    EXPECT_EQ(lang.t("nested", { { "name", "Bears" } }), "[Bears] Team Bears !{gone}");
    // The endless reference brings the whole outer text back unfilled, with one {loop:Lang} and
    // not the two that stand in "loop".
    EXPECT_EQ(lang.t("outer"), "<{loop:Lang}>");

    // Even a thrown number must not reach the caller. The raw text is returned instead.
    lang.setFilters({ { "Time", [](const Value&) -> std::string { throw 1; } } });
    EXPECT_EQ(lang.t("all", { { "a", 1 } }), TEXTS["all"].text());
}

TEST(Lang, HasTextsForWhatIsMissing)
{
    const Lang lang("en", TEXTS);
    EXPECT_EQ(lang.t("gone"), "!{gone}");
    // A fallback given as text is not filled, but one given as a key to or_ is.
    EXPECT_EQ(lang.st("{as} it is", "gone", Value::record()), "{as} it is");
    EXPECT_EQ(lang.or_("gone", "team.name", Value::record()), "Team ");
    EXPECT_TRUE(lang.has("empty"));
    // An empty text exists, so the fallback isn't used, yet it is shown like a missing one.
    EXPECT_EQ(lang.st("fallback", "empty"), "!{empty}");
    EXPECT_FALSE(lang.has("null"));
}

TEST(Lang, ChangesToAnotherLanguage)
{
    Lang lang("none");
    EXPECT_EQ(lang.number(1234567.5), "1,234,567.5");
    lang.change("fr", TEXTS);
    EXPECT_EQ(lang.language(), "fr");
    EXPECT_EQ(lang.t("ask"), "Aidez-moi \u00A0!\nVite");
    // A change replaces the whole table, which is why "join" is gone below.
    lang.change("fr", Value::record({ { "lib.number.separator", " " }, { "lib.number.decimal", "," } }));
    EXPECT_EQ(lang.number(1234567.5), "1\u00A0234\u00A0567,5");
    EXPECT_EQ(lang.numberShort(1234), "1,23k");
    EXPECT_EQ(lang.number(0), "0");
    EXPECT_FALSE(lang.has("join"));
}

TEST(ObscenityFilter, ChecksPartsAndWholeWords)
{
    // Entries have to be in lower case: "darn" also finds DARN, but "Loud" finds neither Loud nor
    // loud. For whole words, a digit or é after the entry ends the word, and the search goes on
    // past "undarn" to the next match.
    const ObscenityFilter filter({ "darn", "Loud", "été" });
    const struct {
        const char* text;
        bool clean, cleanWords;
    } cases[] {
        { "", true, true },
        { "Bears", true, true },
        { "darn", false, false },
        { "Oh DARN!", false, false },
        { "darning", false, true },
        { "undarn darn", false, false },
        { "darn7", false, false },
        { "darné", false, false },
        { "Loud loud", true, true },
        { "ÉTÉ", false, false },
    };
    for (const auto& [text, clean, cleanWords] : cases) {
        EXPECT_EQ(filter.check(text), clean) << text;
        EXPECT_EQ(filter.check(text, true), cleanWords) << text;
    }
}

TEST(ObscenityFilter, MasksWholeWords)
{
    // É takes two bytes, so the masked word fills bytes 3 to 13. Its 11 signs repeat after seven,
    // which makes the first four equal to the last four.
    const std::string masked = ObscenityFilter({ "darnitagain" }).censor("É DarnItAgain, darnitagains");
    EXPECT_EQ(masked.substr(0, 3), "É ");
    EXPECT_EQ(masked.substr(14), ", darnitagains");
    EXPECT_EQ(masked.substr(3, 11).find_first_not_of("$#@!%&*"), masked.npos);
    EXPECT_EQ(masked.substr(3, 4), masked.substr(10, 4));
}

TEST(Lang, WritesNumbersAndDaysInItsWay)
{
    const Lang none("none");
    // A key that ends in the number wins over the general one: "fans.1" for one fan,
    // "lib.time.date.1" for the first of a month.
    const Lang french("fr",
        Value::record({ { "lib.number.decimal", "," }, { "lib.number.separator", " " }, { "lib.number.money", "{n} F" },
            { "lib.number.percent", " %" }, { "lib.general.colon", " :" }, { "lib.time.date", "{day} {month}" },
            { "lib.time.month.6", "juin" }, { "fans", "{n} fans" }, { "fans.0", "0 fan" }, { "fans.1", "1 fan" },
            { "reward", "Prime" }, { "lib.time.date.1", "{day}er {month}" } }));
    const double june = 1781524800000; // noon of 15 June
    const auto written = [&](const Lang& lang) {
        return LangUtils::rounded(lang, 19.5949) + "|" + LangUtils::money(lang, -53200) + "|"
            + LangUtils::titled(lang, "A", "b") + "|" + LangUtils::day(lang, june) + "|"
            + LangUtils::percent(lang, 7.5);
    };
    EXPECT_EQ(written(none), "19.59|-53,200$|A: b|15/06|7.5%");
    EXPECT_EQ(written(french), "19,59|-53\u00A0200 F|A\u00A0: b|15 juin|7,5\u00A0%");
    EXPECT_EQ(LangUtils::label(french, "reward"), "Prime\u00A0:");
    // A Hebrew letter from a club with a Latin name.
    EXPECT_EQ(LangUtils::titled(french, "Owls", "אב!"), "Owls\u00A0: " + isolated("אב!"));
    std::string counted;
    for (const int fans : { 0, 1, 2000 })
        counted += LangUtils::count(french, "fans", fans) + "|";
    EXPECT_EQ(counted, "0 fan|1 fan|2\u00A0000 fans|");
    EXPECT_EQ(LangUtils::day(french, june - 14 * 86400000.0), "1er juin");
    EXPECT_EQ(LangUtils::day(french, std::nan("")), "");
}
