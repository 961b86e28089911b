/*
 * Checks the small helpers for texts, lists, numbers, queues, object pools and tweens. The text,
 * list and number tests call functions and compare results, often from tables that gather the edge
 * cases. The queue and tween tests need time, so their fixtures own a TestProgram whose loop they
 * advance by hand, and they collect callbacks in a log. Row is the shared object that is sorted,
 * pooled and animated.
 */
#include "TestProgram.h"
#include "core/ArrayUtils.h"
#include "core/MathUtils.h"
#include "core/ObjectPool.h"
#include "core/Queue.h"
#include "core/StringUtils.h"
#include "core/TweenUtils.h"
#include "runtime/DataError.h"
#include "runtime/Form.h"
#include "spare/FontUtils.h"
#include "spare/MathPseudoRandom.h"

#include <gtest/gtest.h>
#include <set>

using namespace spare;

TEST(StringUtils, WritesNumbers)
{
    // Halves go up towards positive numbers, so -2.5 gives -2, and -0.5 gives "0" without a sign.
    // The results follow the number scaled in doubles: 2.675 * 100 is 267.5 and goes up, but 1.005
    // * 100 falls just below 100.5 and goes down.
    const std::tuple<double, unsigned, const char*> rounded[] {
        { 2.5, 0, "3" },
        { -2.5, 0, "-2" },
        { -0.5, 0, "0" },
        { 10, 2, "10" },
        { 1.23456789, 4, "1.2346" },
        { 2.675, 2, "2.68" },
        { 1.005, 2, "1" },
        { 1.1, 2, "1.1" },
    };
    for (const auto& [number, decimals, text] : rounded)
        EXPECT_EQ(StringUtils::roundNumber(number, decimals), text);

    // Extra digits are cut and not rounded: 12345 is 12.34K. If nothing is left after the point
    // the decimals go, so 1005 is "1K", otherwise there are two. 8.2 must stay 8.20 although 8.2 *
    // 100 falls just below 820 in doubles. M is the largest unit here, so more than a thousand
    // millions still count in it.
    const std::pair<double, const char*> brief[] {
        { 0, "0" },
        { 999.999, "999.99" },
        { 12.5, "12.50" },
        { 8.2, "8.20" },
        { 12.34, "12.34" },
        { 3.07, "3.07" },
        { 1000, "1K" },
        { 1005, "1K" },
        { 1050, "1.05K" },
        { 1200, "1.20K" },
        { 12345, "12.34K" },
        { 1000000, "1M" },
        { 1500000, "1.50M" },
        { 1234567890, "1234.56M" },
        { -1500, "-1.50K" },
    };
    for (const auto& [number, text] : brief)
        EXPECT_EQ(StringUtils::numberFormatShort(number), text);

    EXPECT_EQ(StringUtils::numberFormat(-1234567.5), "-1,234,567.5");
    EXPECT_EQ(StringUtils::numberFormat(999), "999");
    // The decimal mark comes before the thousands separator in the arguments.
    EXPECT_EQ(StringUtils::numberFormat(1000.25, ",", " "), "1 000,25");
    // The minus sign counts towards the width, and a text that is already longer is not cut.
    EXPECT_EQ(StringUtils::addZeros(-5, 3), "-05");
    EXPECT_EQ(StringUtils::addZeros(123, 2), "123");
    EXPECT_EQ(StringUtils::addPlus(3) + StringUtils::addPlus(0) + StringUtils::addPlus(-3), "+30-3");
}

TEST(StringUtils, CutsAndPadsTexts)
{
    constexpr auto LETTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    // The limit includes the mark: 15 - 2 leaves 13 letters, and 0.5 splits them into 7 before and
    // 6 after it.
    EXPECT_EQ(StringUtils::truncate(LETTERS, 15, "..", 0.5), "ABCDEFG..UVWXYZ");
    EXPECT_EQ(StringUtils::truncate(LETTERS, 6), "ABC...");
    EXPECT_EQ(StringUtils::truncate(LETTERS, 6, "...", 0), "...XYZ");
    // The mark itself is not shortened, so the result may exceed a very small limit.
    EXPECT_EQ(StringUtils::truncate(LETTERS, 2), "...");
    // The limit counts characters and not bytes; é takes two bytes in UTF-8.
    EXPECT_EQ(StringUtils::truncate("ééééé", 4, "…"), "ééé…");
    EXPECT_EQ(StringUtils::normalize("ab", 5), "ab   ");
    // The filler is repeated once for each missing character, so 5 - 2 gives three times "xy" and
    // a text of 8.
    EXPECT_EQ(StringUtils::normalize("ab", 5, "xy"), "abxyxyxy");
    EXPECT_EQ(StringUtils::ucfirst("élan"), "Élan");
    // Matches may overlap: "aa" starts at 0 and at 1. An empty text is found before each of the
    // three letters and at the end.
    EXPECT_EQ(StringUtils::count("aaa", "aa"), 2u);
    EXPECT_EQ(StringUtils::count("abc", ""), 4u);
}

TEST(StringUtils, TakesUrlsApart)
{
    // The last of two equal names wins, a value runs on past further "=" signs, and empty parts
    // are skipped. A plus stays a plus, while %2b is decoded into one.
    const auto url = StringUtils::parseUrl("club://match?id=5&next=a/b=c&plus=1+1%2b&&name=%C3%A9&id=6");
    EXPECT_EQ(url.scheme, "club");
    EXPECT_EQ(url.path, "match");
    EXPECT_EQ(url.params, Value::record({ { "id", "6" }, { "next", "a/b=c" }, { "plus", "1+1+" }, { "name", "é" } }));
    // Without a scheme or a "?", a text like this is read as parameters, whereas an address
    // without a query has none.
    EXPECT_EQ(StringUtils::parseUrl("matchId=5").params, Value::record({ { "matchId", "5" } }));
    EXPECT_EQ(StringUtils::parseUrl("http://a.b/c").params, Value::record());
    EXPECT_EQ(StringUtils::parseUrl("").scheme, "");
    EXPECT_THROW(StringUtils::getParametersFromUrl("a?b=%zz"), DataError);

    const auto parameters = Value::record({ { "a", "x&y" }, { "b", 2 } });
    // Values are encoded if a function for it is passed. Without one, "x&y" goes in as it stands,
    // and a "?" already in the address makes the next separator "&".
    EXPECT_EQ(StringUtils::addParametersToUrl("h/p", parameters, encodeUri), "h/p?a=x%26y&b=2");
    EXPECT_EQ(StringUtils::addParametersToUrl("h/p?c", parameters), "h/p?c&a=x&y&b=2");
}

TEST(StringUtils, TurnsMarkupIntoHtml)
{
    // A tag is turned if its pair is closed, in upper or lower case, so the last [b] of the first
    // row stays as text. Other angle brackets are escaped and line breaks become <br/>. A colour
    // has to be a hex number, and a link with a quote in its address or a line break in its label
    // is left as it was.
    const std::pair<const char*, const char*> cases[] {
        { "[b]a[/B]<b>[b]\n[/b][b]", "<b>a</b>&lt;b&gt;<b><br/></b>[b]" },
        { "[color=#ff00AA]x[/color][color=red]y[/color]", "<font color=\"#ff00AA\">x</font>[color=red]y[/color]" },
        { "[size=][big]z[/big][/size]", "<font size=\"\"><font size=\"15\">z</font></font>" },
        { "[url=https://a.b/$?]go[/url]", "<a href=\"http://a.b/$?\" target=\"_blank\">go</a>" },
        { "[url=http://a\" onclick=\"x]go[/url]", "[url=http://a\" onclick=\"x]go[/url]" },
        { "[url=http://a]g\no[/url]", "[url=http://a]g<br/>o[/url]" },
        { "[img]http://a/b.png[/img]", "<img src=\"http://a/b.png\" alt=\"http://a/b.png\" />" },
    };
    for (const auto& [markup, html] : cases)
        EXPECT_EQ(StringUtils::BBCodeToHTML(markup), html);
}

TEST(StringUtils, MakesTextsOfValues)
{
    // The structure is kept and the leaves become texts, with null and undefined written as words.
    auto value = Value::record({ { "a", nullptr }, { "b", Value::list({ true, 1.5, Value() }) } });
    EXPECT_EQ(StringUtils::stringifyValues(value),
        Value::record({ { "a", "null" }, { "b", Value::list({ "true", "1.5", "undefined" }) } }));
}

TEST(FontUtils, KnowsTheFontsOfTheMachine)
{
    EXPECT_EQ(FontUtils::getFirstSupported({ "None", "noto sans", "Noto Sans", "Asap" }), "Noto Sans");
    EXPECT_EQ(FontUtils::getFirstSupported({ "None", "Arial 0" }), "Arial 0");
    const TestProgram program;
    EXPECT_EQ(FontUtils::loadFontOnSWF("fonts.swf", "Fonts", { "Wide" }).failure().code(), "load.fileFailed");
}

// The members are public because sorting, plucking and tweening reach them through member
// pointers.
struct Row : Object {
    explicit Row(double scored, std::string called = {})
        : points(scored)
        , name(std::move(called))
    {
    }
    double points;
    std::string name;
};

TEST(ArrayUtils, SortsByPartsAndKeepsTheOrderOfEquals)
{
    const double nan = std::nan("");
    std::vector<Ref<Row>> rows;
    // Names run from a to g in the order of creation, so a sorted list can be read as a word.
    for (const double points : { 1.0, 3.0, nan, 2.0, 3.0, nan, 1.0 })
        rows.push_back(make<Row>(points, std::string(1, char('a' + rows.size()))));
    // Reads the rows afresh on each call. Null rows are left out, as the check after the push of a
    // null shows.
    const auto names = [&] {
        std::string all;
        for (const auto& name : ArrayUtils::pluck(rows, &Row::name))
            all += name;
        return all;
    };
    // NaN is neither smaller nor larger than a number, so no order can be expected here, just that
    // no row gets lost or doubled.
    ArrayUtils::sort(rows, ArrayUtils::sortOn(&Row::points, false));
    auto sorted = names();
    std::ranges::sort(sorted);
    EXPECT_EQ(sorted, "abcdefg");

    std::erase_if(rows, [](const auto& row) { return std::isnan(row->points); });
    // Highest points first, then by name: b and e have 3, d has 2, a and g have 1.
    ArrayUtils::sort(
        rows, ArrayUtils::sortStack(ArrayUtils::sortOn(&Row::points, false), ArrayUtils::sortOn(&Row::name)));
    EXPECT_EQ(names(), "bedag");
    // Sorting "bedag" by points alone keeps a before g and b before e, because equal rows stay in
    // their former order.
    ArrayUtils::sort(rows, ArrayUtils::sortOn(&Row::points));
    EXPECT_EQ(names(), "agdbe");

    rows.push_back(nullptr);
    EXPECT_EQ(names(), "agdbe");
    ArrayUtils::removeNull(rows);
    EXPECT_EQ(rows.size(), 5u);
}

TEST(ArrayUtils, CombinesFiltersAndShufflesLists)
{
    using List = std::vector<int>;
    List list { 3, 1, 1, 2 };
    // Removes the first match and leaves the second 1 in the list.
    EXPECT_TRUE(ArrayUtils::remove(list, 1));
    EXPECT_FALSE(ArrayUtils::remove(list, 7));
    EXPECT_EQ(list, (List { 3, 1, 2 }));
    // Keeps what is in all the lists, in the order of the first one.
    EXPECT_EQ(ArrayUtils::intersect(list, List { 2, 3, 4 }, List { 2, 9, 3 }), (List { 3, 2 }));
    // Repeated items survive here, unlike in merge, which drops them.
    EXPECT_EQ(ArrayUtils::diff(List { 1, 1, 2, 3 }, List { 2 }, List { 3 }), (List { 1, 1 }));
    List merged;
    EXPECT_EQ(ArrayUtils::merge(merged, List { 1, 1, 2 }, List { 2, 3 }), (List { 1, 2, 3 }));
    // Works on the list itself: 1 moves the first item to the end, and -1 takes that back.
    EXPECT_EQ(ArrayUtils::rotateItems(merged, 1), (List { 2, 3, 1 }));
    EXPECT_EQ(ArrayUtils::rotateItems(merged, -1), (List { 1, 2, 3 }));
    // A source that returns 0 makes the shuffle predictable: walking back from the end and
    // swapping with position 0, {1,2,3} becomes {3,2,1} and then {2,3,1}.
    EXPECT_EQ(ArrayUtils::shuffle(merged, [] { return 0.0; }), (List { 2, 3, 1 }));
    const auto odd = [](int item) { return item % 2 != 0; };
    // Matches are added behind the items of the list passed last.
    EXPECT_EQ(ArrayUtils::filter(merged, odd, List { 7 }), (List { 7, 3, 1 }));
    EXPECT_EQ(ArrayUtils::map(merged, odd), (std::vector<bool> { false, true, true }));
    EXPECT_EQ(ArrayUtils::concat(merged, List { 1 }, List { 3 }), (List { 2, 3, 1, 1, 3 }));
    std::vector<Value> values { nullptr, Value(), 0, "", "x" };
    ArrayUtils::removeNull(values);
    // One item goes, so null and undefined are not both taken for null; 0 and the empty text stay.
    EXPECT_EQ(values.size(), 4u);
    ArrayUtils::removeFalsy(values);
    EXPECT_EQ(values, std::vector<Value> { "x" });
}

TEST(MathUtils, MeasuresAndTurns)
{
    const double nan = std::nan("");
    EXPECT_TRUE(std::isnan(MathUtils::clamp(nan, 0, 1)));
    // When the bounds are crossed, the lower one wins.
    EXPECT_EQ(MathUtils::clamp(1, 5, 3), 5);
    // A comparison with NaN is false, so the second argument is returned, which makes the result
    // depend on the order.
    EXPECT_EQ(MathUtils::min(nan, 2), 2);
    EXPECT_TRUE(std::isnan(MathUtils::min(2, nan)));
    // The result takes the sign of the divisor: -7 is -3 * 3 + 2.
    EXPECT_EQ(MathUtils::mod(-7, 3), 2);
    EXPECT_EQ(MathUtils::pow(3, 5), 243);
    EXPECT_EQ(MathUtils::nextPowerOf2(5), 8u);
    EXPECT_EQ(MathUtils::nextPowerOf2(8), 8u);
    EXPECT_EQ(MathUtils::nextPowerOf2(1), 1u);
    EXPECT_EQ(MathUtils::nextPowerOf2(0), 0u);
    EXPECT_EQ(MathUtils::log2(8), 3);
    EXPECT_EQ(MathUtils::log10(1000), 3);
    // A segment without length has no direction to project on, so its one point is the answer.
    EXPECT_EQ(MathUtils::nearestPointOnSegment({ 5, 7 }, { 1, 1 }, { 1, 1 }), (Point { 1, 1 }));
    EXPECT_EQ(MathUtils::nearestPointOnSegment({ 3, 7 }, { 0, 1 }, { 9, 1 }), (Point { 3, 1 }));
    // The nearest point is the end at (9, 1), 4 across and 3 up, hence 5. The line below goes on
    // past that end, which leaves 3.
    EXPECT_EQ(MathUtils::distanceToSegment({ 13, 4 }, { 0, 1 }, { 9, 1 }), 5);
    EXPECT_EQ(MathUtils::distanceToLine({ 13, 4 }, { 0, 1 }, { 9, 1 }), 3);
    // The range includes its limit, as the distance is exactly 5.
    EXPECT_TRUE(MathUtils::distanceInRange({ 0, 0 }, { 3, 4 }, 5));
    // The angles are 6 radians apart directly, so the way across the half turn is shorter.
    EXPECT_NEAR(MathUtils::angularDistance(3, -3), 2 * std::numbers::pi - 6, 1e-12);

    // A fixed seed repeats the same draws. Both ends of the range can come up.
    MathUtils::seedRandom(1);
    std::set<int> drawn;
    for (int i = 0; i < 100; ++i)
        drawn.insert(MathUtils::randomInt(3, 5));
    EXPECT_EQ(drawn, (std::set { 3, 4, 5 }));
}

TEST(MathPseudoRandom, WalksItsTableFromTheSeed)
{
    MathPseudoRandom random(4999);
    std::set<double> all;
    std::array<int, 10> tenths {};
    double sum = 0;
    for (int i = 0; i < 5000; ++i) {
        const double number = random.pseudoRandom();
        if (i < 3)
            EXPECT_EQ(number, (std::array { 0.12365943845361471, 0.4653857215307653, 0.14815358072519302 }[i]));
        all.insert(number);
        // Relies on numbers below 1, since a 1 would count past the last tenth.
        ++tenths[std::size_t(number * 10)];
        sum += number;
    }
    // After 5000 steps the walk is back at its seed, having given 5000 different numbers.
    EXPECT_EQ(random.randomSeed(), 4999);
    EXPECT_EQ(all.size(), 5000u);
    EXPECT_EQ(*all.begin(), 0.0001392611302435398);
    EXPECT_EQ(*all.rbegin(), 0.9999055708758533);
    EXPECT_EQ(std::ranges::min(tenths), 468);
    EXPECT_EQ(std::ranges::max(tenths), 527);
    EXPECT_NEAR(sum / 5000, 0.4958, 0.00005);

    EXPECT_EQ(MathPseudoRandom(4998).pseudoRandom(), 0.2585549005307257);
    EXPECT_EQ(MathPseudoRandom(5007).randomSeed(), 7);
    // The seed is read as a signed number and its sign dropped before it wraps at 5000, so -7
    // gives 7. For 0x80000000 that leaves 2147483648 mod 5000, which is 3648.
    EXPECT_EQ(MathPseudoRandom(std::uint32_t(-7)).randomSeed(), 7);
    EXPECT_EQ(MathPseudoRandom(0x80000000).randomSeed(), 3648);
}

struct QueueTest : testing::Test {
    // Asks for places in the queue; each job adds its number to the log when it may start, so the
    // log tells the order of the starts.
    void enter(Queue& queue, int count)
    {
        for (int i = 0; i < count; ++i)
            queue.enter(i).then([this](int job) { log += std::to_string(job); });
    }

    TestProgram program;
    std::string log;
};

TEST_F(QueueTest, LimitsHowManyRunAndKeepsTheirOrder)
{
    Queue queue(2);
    // Leaving an idle queue must not free an extra place, or three jobs would start below.
    queue.exit();
    enter(queue, 5);
    program.loop.advance(9ms);
    // Even the first jobs do not start at once but 10 ms later.
    EXPECT_EQ(log, "");
    program.loop.advance(1ms);
    EXPECT_EQ(log, "01");
    EXPECT_EQ(queue.busy, 2u);
    // One place given back lets exactly one waiting job in.
    queue.exit();
    program.loop.runUntilIdle();
    EXPECT_EQ(log, "012");
}

TEST_F(QueueTest, SpacesTheStarts)
{
    // The limit of 10 is never reached, so the spacing alone holds the jobs back.
    Queue queue(10, 100ms);
    enter(queue, 4);
    program.loop.advance(250ms);
    EXPECT_EQ(log, "01");
    // An exit brings the next start forward, and the gap of 100 ms counts anew from it.
    queue.exit();
    program.loop.runUntilIdle();
    EXPECT_EQ(log, "012");
    program.loop.advance(99ms);
    EXPECT_EQ(log, "012");
    program.loop.advance(1ms);
    EXPECT_EQ(log, "0123");
}

TEST(ObjectPool, HandsOutTheLastOneGivenBack)
{
    ObjectPool<Row> pool([] { return make<Row>(0); }, 1);
    const auto first = pool.getObject(), second = pool.getObject();
    EXPECT_EQ(pool.length(), 0u);
    pool.giveObject(first);
    pool.giveObject(second);
    // The pool works as a stack, so the object given back last comes out first.
    EXPECT_EQ(pool.getObject(), second);
    // An empty pool without a function to make objects throws instead of returning null.
    EXPECT_THROW(ObjectPool<Row>(nullptr).getObject(), Failure);
}

struct TweenUtilsTest : testing::Test {
    TestProgram program;
    Ref<Row> row = make<Row>(0);
    std::string log;
};

TEST_F(TweenUtilsTest, ANewCallbackRunsBesideFormerOnesOrReplacesThem)
{
    const auto add = [this](char name) { return [this, name] { log += name; }; };
    // With no tween to wait for, the callback runs at once.
    TweenUtils::onComplete(nullptr, add('n'));
    EXPECT_EQ(log, "n");
    const Ref<Animation> kept = tween(*row, 1s).onComplete(add('p'));
    // Plays the tween to its end again and returns what this one run logged.
    const auto run = [&] {
        log.clear();
        kept->restart();
        kept->complete();
        return log;
    };
    TweenUtils::onComplete(kept.get(), add('a'));
    // The first flag makes the new callback run once: "b" is there in one run and gone in the
    // next.
    TweenUtils::onComplete(kept.get(), add('b'), true);
    EXPECT_EQ(run(), "bap");
    EXPECT_EQ(run(), "ap");
    // With both flags it is the other way round: the former callbacks run one last time and the
    // new one stays alone.
    TweenUtils::onComplete(kept.get(), add('c'), true, true);
    EXPECT_EQ(run(), "apc");
    EXPECT_EQ(run(), "c");
}

TEST_F(TweenUtilsTest, TellsEachStepOfANumberThatMoves)
{
    std::vector<double> told;
    TweenUtils::tweenNumber(*row, [&](double number) { told.push_back(number); }, 0, 100, 1s).ease(cubicIn);
    program.loop.advance(500ms);
    // cubicIn would give about 12.5 at half the time, so 50 shows that the numbers told move
    // evenly whatever the ease.
    EXPECT_NEAR(told.back(), 50, 2);
    program.loop.advance(1s);
    EXPECT_EQ(told.back(), 100);
    EXPECT_LE(told.size(), 50u);
}

TEST_F(TweenUtilsTest, AQueueLeavesOutMissingTweens)
{
    // A wait of no length gives no tween, which the queue leaves out like other nulls; three
    // tweens of a second remain.
    EXPECT_EQ(TweenUtils::wait(row->life(), 0s), nullptr);
    const auto& queue = TweenUtils::queue(row->life(),
        { nullptr, &tween(*row, 1s).to(&Row::points, 10), TweenUtils::wait(row->life(), 1s),
            &tween(*row, 1s).to(&Row::points, 20) });
    EXPECT_EQ(queue.duration(), 3s);
    TweenUtils::completeTweensOf(*row);
    // The tween that was running jumps to its end at 10, while the later one to 20 has not begun
    // and is not applied.
    EXPECT_EQ(row->points, 10);
}
