/*
 * Puts the views of a match on a bare stage and checks what they show for a given state of the
 * field. The tests change the shared field or its timeline, let the loop run so that the views can
 * follow, and then read positions, transparencies and texts back from the display tree. Sizes and
 * turns are worked out from the geometry of the pitch, and the times of comments are in
 * milliseconds of the match, not of the loop.
 */
#include "game/field/Field.h"
#include "StartTest.h"
#include "edition/VUSMatchInfo.h"
#include "edition/VUSMatchViewer.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VCommentItem.h"
#include "game/field/VCommentStack.h"
#include "game/field/VFieldPlayer.h"
#include "game/match/Match.h"
#include "game/team/Team.h"
#include "runtime/Tween.h"

namespace {

// Both sides of the match get a team before any view is set up with the field.
struct FieldTest : StartTest {
    FieldTest()
    {
        start();
        field->init();
        field->match = make<Match>();
        for (const auto& side : { &Match::dom, &Match::ext }) {
            (*field->match).*side = make<MatchTeam>();
            ((*field->match).*side)->team = make<Team>();
        }
    }
    // The views go while the field still exists. Left to the members, the field would let go
    // first, since it is declared after the stage.
    ~FieldTest() override { stage.removeChildren(0, -1, true); }

    static MatchComment comment(const std::string& text, double time, std::optional<bool> dom = true)
    {
        MatchComment made;
        made.text = text;
        made.matchTime = time;
        made.dom = dom;
        return made;
    }
    // Reads the rows of the comment list from the top.
    static void readRows(const Group& in, std::vector<std::string>& rows)
    {
        // Goes depth first, so the rows come in the order of the display tree. Of each visible row
        // it keeps the first text, which the replay test expects to be that of the comment.
        for (const auto& child : in.children()) {
            const auto* const row = dynamic_cast<const VCommentItem*>(child.get());
            if (row && row->visible()) {
                std::vector<std::string> texts;
                Windows::read(*row, texts);
                rows.push_back(texts.front());
            } else if (const auto* const group = dynamic_cast<const Group*>(child.get()))
                readRows(*group, rows);
        }
    }
    std::vector<std::string> rows() const
    {
        std::vector<std::string> found;
        readRows(stage, found);
        return found;
    }

    Stage stage;
    const Ref<Field> field = make<Field>(Field::MODE_REPLAY);
};

TEST_F(FieldTest, ThePitchFillsItsRoomAndKeepsTheFieldInSight)
{
    struct Room {
        double w;
        double h;
        double zoom;
        double scale; // points of the screen to a field unit
    };
    // The pitch with its margins on both sides: 128 by 61 field units.
    const double long_ = 100 + 2 * 14, broad = 53 + 2 * 4;
    // Zoom 0 shows the whole pitch, so the tighter side decides: 1280 x 200 allows 10 points a
    // unit across but 200 / 61 = 3.28 down, and gets 3.28. Zoom 1 fits the breadth into the
    // shorter side of the room, so 300 x 900 gets 300 / 61 = 4.92. The scale 0 marks the case that
    // need only be larger than at zoom 1.
    for (const auto& room : std::vector<Room> { { 1280, 200, 0, 200 / broad }, { 300, 900, 0, 300 / long_ },
             { 600, 500, 1, 500 / broad }, { 300, 900, 1, 300 / broad }, { 600, 500, 1.1, 0 } }) {
        SCOPED_TRACE(testing::Message() << room.w << " x " << room.h << ", zoom " << room.zoom);
        auto& view = stage.add<VField>();
        view.zoom = room.zoom;
        view.setup({ .field = field });
        view.resize(room.w, room.h);
        if (room.scale > 0)
            EXPECT_NEAR(view.container().scale(), room.scale, 1e-9);
        else
            EXPECT_GT(view.container().scale(), room.h / broad);
        view.readjustSize();
        const auto seen = view.getBounds();
        // The view reaches about two points beyond its room on the left and on the right.
        EXPECT_NEAR(seen.x, -2, 1);
        EXPECT_NEAR(seen.width, view.w() + 4, 1);
        EXPECT_LE(view.h(), room.h + 1e-6);
    }
}

TEST_F(FieldTest, PlayersCanBeTurnedToWhereTheyRun)
{
    const struct {
        const char* mode;
        std::size_t side;
        double dy;
        Point direction;
    } cases[] { { Field::MODE_MATCH, 0, 0, { 1, 0 } }, { Field::MODE_MATCH, 1, 0, { -1, 0 } },
        { Field::MODE_STRATEGY_DEFENSIVE, 0, 0, { -1, 0 } }, { Field::MODE_STRATEGY_DEFENSIVE, 1, 0, { 1, 0 } },
        { Field::MODE_MATCH, 1, 5, { 0, 1 } } };
    // This switch is static and outlives the test, so it is turned off again at the end.
    VField::PLAYER_ROTATION = true;
    auto& view = stage.add<VFieldPlayer>();
    for (const auto& [mode, side, dy, direction] : cases) {
        field->mode = mode;
        const auto& player = field->teams[side]->players[0];
        player->dy = dy;
        view.setup(field, player);
        view.enterFrame(0);
        const auto& token = *first<Image>(view, [](const Image& image) { return image.visible(); });
        const double front = side ? -1 : 1; // the pictures of the guests look to the left
        // Takes two points of the picture that lie one stage point apart, its origin and one in
        // front of it. Their difference is the direction in which the player looks, whatever the
        // scale of the picture.
        const Point from = token.toStage({}), to = token.toStage({ front / token.scale(), 0 });
        EXPECT_NEAR(to.x - from.x, direction.x, 1e-6) << mode << side;
        EXPECT_NEAR(to.y - from.y, direction.y, 1e-6) << mode << side;
    }
    VField::PLAYER_ROTATION = false;
}

TEST_F(FieldTest, ALongCommentIsReadableAndStaysOnItsSide)
{
    // The clock takes 44 points in the middle, which leaves 0 to 448 to the home side and 492 to
    // 940 to the guests.
    constexpr double WIDTH = 940, CLOCK = 44, READABLE = 0.7;
    auto& row = stage.add<VCommentItem>();
    row.setW(WIDTH);
    for (const bool isHome : { true, false })
        for (const auto* const type : { "run", "injury" }) {
            auto made = comment("Réussi ! B. Vandenberghe attrape le ballon lancé par J.-P. Montgomery.", 1000, isHome);
            made.type = type;
            // The same row takes all four comments in turn, as rows of a list are reused, so
            // nothing of the previous side may remain.
            row.setData(make<Boxed<MatchComment>>(made));
            const TextBox& text = *find(row, made.text);
            const double left = text.x() + text.textBounds().x, right = text.x() + text.textBounds().right();
            EXPECT_GE(left, isHome ? 0 : (WIDTH + CLOCK) / 2);
            EXPECT_LE(right, isHome ? (WIDTH - CLOCK) / 2 : WIDTH);
            EXPECT_GE(text.textScale(), READABLE);
        }
}

TEST_F(FieldTest, CommentsFadeOnTheClockOfTheMatch)
{
    auto& stack = stage.add<VCommentStack>();
    stack.setW(600);
    const auto shown = [&] {
        std::vector<double> alphas;
        for (const auto& line : stack.children())
            if (line->visible())
                alphas.push_back(line->alpha());
        return alphas;
    };
    using Alphas = std::vector<double>;
    stack.update(10000);
    for (int n = 0; n < 6; ++n)
        stack.addComment(comment("Run", 10000));
    // Parentheses make a list of that many equal values, while the braces further down hold the
    // values themselves. Six comments were added, but no more than MAX_LINES may show.
    EXPECT_EQ(shown(), Alphas(VCommentStack::MAX_LINES, 1));
    stack.update(11999);
    EXPECT_EQ(shown(), Alphas(VCommentStack::MAX_LINES, 1));
    // A line stays full for 2000 ms and fades during the next 500. At 12250 a line from 10000 is
    // 250 ms into its fading, hence 0.5, and at 12500 it is gone.
    stack.update(12250);
    EXPECT_EQ(shown(), Alphas(VCommentStack::MAX_LINES, 0.5));
    stack.addComment(comment("Pass", 12250));
    stack.update(12500);
    EXPECT_EQ(shown(), Alphas { 1 });
    stack.update(12000);
    EXPECT_EQ(shown(), Alphas { 1 }) << "a small step back changes nothing";
    stack.update(11000);
    EXPECT_EQ(shown(), Alphas {}) << "a jump back clears it";

    stack.setTop(half(stack.h()));
    for (unsigned n = 0; n < VCommentStack::MAX_LINES; ++n)
        stack.addComment(comment("Run", 11000));
    EXPECT_EQ(shown(), Alphas(2, 1)) << "none lies under what covers the upper half";
    // The lines under the cover were hidden and not dropped, so they all return.
    stack.setTop(0);
    EXPECT_EQ(shown(), Alphas(VCommentStack::MAX_LINES, 1));
}

TEST_F(FieldTest, AReplayIsPausedWoundAndSpedUp)
{
    const auto replay = make<Timeline>();
    game().life().add(*replay);
    // The field takes its time from this animation, so whatever winds or speeds up the timeline
    // moves the match too.
    replay->append(
        tween(game().life(), 100s).onUpdate([this](Animation& match) { field->time = match.time().count(); }));
    std::vector<bool> pauses;
    const auto page = G::theme().createDialog<VUSMatchViewer>();
    stage.addChild(page);
    page->resize(960, 560);
    page->setup({ .field = field, .timeline = replay, .onPauseFn = [&](bool paused) { pauses.push_back(paused); } });

    for (const double speed : { 2.0, 4.0, 0.5, 1.0 }) {
        // The button bears the present speed, so its text must be made anew for each tap. The
        // round ends at 1, on which the 71 seconds below rely.
        tap(stage, "x" + toText(replay->timeScale()));
        EXPECT_EQ(replay->timeScale(), speed);
        program.loop.advance(1s);
    }

    page->setFullscreen(false);
    for (const double second : { 10, 30, 50 })
        field->addComment(comment(toText(second), 1000 * second));
    program.loop.advance(100ms);
    EXPECT_EQ(rows(), (std::vector<std::string> { "50", "30", "10" }));
    field->removeLastComment();
    program.loop.advance(100ms);
    EXPECT_EQ(rows(), (std::vector<std::string> { "30", "10" })) << "what is still to come is not told yet";
    // 0.3 of 100 seconds is 30, and 71 more at normal speed lead just past the end.
    replay->setProgress(0.3);

    // Neither a change of speed nor winding counts as a pause.
    EXPECT_TRUE(pauses.empty());
    program.loop.advance(71s);
    EXPECT_EQ(pauses, std::vector { true }) << "it stands still at its end";
    EXPECT_TRUE(replay->paused());
}

TEST_F(FieldTest, TheLinesStandWhereAReplayHasJumpedTo)
{
    const auto page = G::theme().createDialog<VUSMatchViewer>();
    stage.addChild(page);
    page->resize(960, 560);
    page->setup({ .field = field });
    const auto showsLines = [&] {
        // The lines are told from other shapes by their width of 0.5.
        return bool(first<Quad>(*page, [](const Quad& quad) { return quad.width() == 0.5 && quad.visible(); }));
    };
    EXPECT_FALSE(showsLines()) << "nor has the kick-off any";
    field->setPhase(1, 30, 40);
    EXPECT_TRUE(showsLines());
    program.loop.advance(1s);
    field->setPhase(0, NAN, NAN);
    // The next phase comes soon after the lines were taken away, and they must still end up
    // exactly at its places.
    program.loop.advance(100ms);
    field->setPhase(2, 50, 60);
    program.loop.advance(1s);
    std::vector<double> lines;
    // The condition never holds, so the search visits every shape and serves as a loop over them.
    first<Quad>(*page, [&](const Quad& quad) {
        if (quad.width() == 0.5)
            lines.push_back(quad.x());
        return false;
    });
    EXPECT_EQ(lines, (std::vector { 50.0, 60.0 }));
    // Only 0.2 is left to go, which must be told as 1 and not as 0.
    field->setPhase(3, 59.8, 60);
    EXPECT_TRUE(find(*page, "3rd & 1")) << "something is still missing";
}

TEST_F(FieldTest, TheScoreTellsTheDownAndTheWayToGo)
{
    const auto info = make<VUSMatchInfo>();
    const auto shown = [&](int down, double distance) {
        info->updatePhase(down, distance);
        std::vector<std::string> texts;
        Windows::read(*info, texts);
        return texts.back();
    };
    EXPECT_EQ(shown(3, 7), "3rd & 7");
    // Without a distance the down stands alone, and down 0 leaves the text empty whatever the
    // distance.
    EXPECT_EQ(shown(4, NAN), "4th");
    EXPECT_EQ(shown(0, 5), "");
}

}
