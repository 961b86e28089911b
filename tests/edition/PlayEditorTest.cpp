/*
 * Checks the editing of plays by drawing real touches on a field. A test places one player,
 * chooses a mode with draw(), and calls drag(), which turns field points into stage points and
 * feeds them to the input within the program's loop. The results are read from the shared field,
 * where the editor changes the players and balls directly. One test also takes a stored play to
 * the field and back.
 */
#include "StartTest.h"
#include "edition/USCStrategy.h"
#include "game/field/CField.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/field/VField.h"
#include "runtime/Json.h"
#include "runtime/display/TouchInput.h"

namespace {

// A play on a field, and a finger that draws. Points are in field units.
struct PlayEditorTest : StartTest {
    void SetUp() override
    {
        start();
        stage->resize({ 960, 640 });
        view = make<VField>();
        stage->addChild(view);
        view->zoom = 1;
        view->resize(960, 640);
        field->init();
    }
    ~PlayEditorTest() override { stage->removeChildren(0, -1, true); }

    void draw(const std::string& mode)
    {
        // The mode is set before the view and the editor get the field. A test that changes the
        // field later hands it to the view again.
        field->mode = mode;
        view->setup({ .field = field });
        static_cast<CMain&>(game()).cfield->enableStrategyEditor(view);
    }
    FieldPlayer& player() { return *field->teams[0]->players[0]; }
    void place(double x, double y, double dx = 0, double dy = 0)
    {
        // The other players are out of the way.
        for (const auto& side : field->teams)
            for (const auto& each : side->players)
                each->setWay({ 1, 1 }, { 1, 1 });
        // The way is given by its start and its end, so dx = dy = 0 leaves a player who has no
        // path.
        player().setWay({ x, y }, { x + dx, y + dy });
        field->balls.clear();
    }
    static constexpr std::int64_t MOUSE = -1;
    void drag(std::vector<Point> path, std::int64_t by = 0)
    {
        // What is drawn lies above the finger, but right under the mouse.
        const Point below { 0, by == MOUSE ? 0.0 : 5.0 };
        // The first point is where the finger presses. The later ones are where the drawn thing
        // shall be, so a finger goes 5 units lower: to draw at (40, 35) it moves to (40, 40).
        for (std::size_t i = 0; i < path.size(); ++i)
            path[i] = view->container().toStage(i ? path[i] + below : path[i]);
        const auto tell = [this] { program.loop.enter([this] { input.dispatch(0); }); };
        input.press(by, path.front());
        tell();
        for (const auto point : path) {
            input.move(by, point);
            tell();
        }
        input.release(by, path.back());
        tell();
    }

    const Ref<Stage> stage = make<Stage>();
    const std::vector<Ref<Stage>> stages { stage };
    TouchInput input { stages };
    const Ref<Field> field = make<Field>();
    Ref<VField> view;
};

}

TEST_F(PlayEditorTest, BendsAPathAndStraightensItAgain)
{
    place(30, 25, 20);
    draw(Field::MODE_STRATEGY_OFFENSIVE);
    // Pulled 7 units from its start, the path from (30, 25) to (50, 25) stays straight. Pulled 11
    // units from it, the path bends: its first leg ends at (40, 35) and its second at the old end.
    drag({ { 37, 25 }, { 37, 35 } });
    EXPECT_EQ(player().dy, 0);
    drag({ { 41, 25 }, { 40, 35 } });
    EXPECT_NEAR(player().xf(), 40, 1e-6);
    EXPECT_NEAR(player().yf(), 35, 1e-6);
    EXPECT_NEAR(player().xf2(), 50, 1e-6);
    EXPECT_NEAR(player().yf2(), 25, 1e-6);
    EXPECT_TRUE(player().arrow2());

    // Near the end of the path, its two legs become one, which then follows the finger.
    drag({ { 40, 35 }, { 31, 25 }, { 45, 30 } });
    EXPECT_FALSE(player().arrow2());
    EXPECT_NEAR(player().xf(), 45, 1e-6);
    EXPECT_NEAR(player().yf(), 30, 1e-6);
    EXPECT_EQ(player().x, 30);

    // A player's place is fixed, but a path can be pulled out of him.
    place(30, 25);
    drag({ { 29, 25 }, { 40, 25 } });
    EXPECT_FALSE(player().arrow2());
    EXPECT_NEAR(player().xf(), 40, 1e-6);
    EXPECT_EQ(player().x, 30);
    // The mouse adds no offset, so the path's end comes to lie right at y = 22.
    drag({ { 40, 25 }, { 45, 22 } }, MOUSE);
    EXPECT_NEAR(player().yf(), 22, 1e-6);
}

TEST_F(PlayEditorTest, AStoredPassStaysWhenThePassersPathChanges)
{
    const auto play = make<Strategy>();
    play->offensive = true;
    play->me = { make<StrategyPlayer>(30, 25, 20, 0, make<StrategyBall>(30, 25, 60, 10)) };
    draw(Field::MODE_STRATEGY_OFFENSIVE);
    place(30, 25);
    field->fromStrategy(play);
    view->setup({ .field = field });
    drag({ { 50, 25 }, { 45, 35 } });
    // The first drag has moved the path's end to (45, 35). Its middle is ((30 + 45) / 2, (25 + 35)
    // / 2) = (37.5, 30), and pulling there bends the path through (40, 20).
    drag({ { 37.5, 30 }, { 40, 20 } });
    const auto copy = play->clone();
    copy->fromField(*field);
    const auto& way = *copy->me[0];
    EXPECT_NEAR(way.yf, 20, 1e-6);
    // The pass still begins at (30, 25) and ends at (60, 10), though the path of its passer has
    // changed twice.
    EXPECT_EQ(writeJson(way.ball->toJSON()), R"({"type":null,"x0":30,"y0":25,"xf":60,"yf":10})");
}

TEST_F(PlayEditorTest, ADefenceStaysBehindTheLine)
{
    place(60, 20);
    draw(Field::MODE_STRATEGY_DEFENSIVE);
    // The drag asks for (30, 60), but the player stops at x = 50 and y = 53.
    drag({ { 60, 25 }, { 30, 60 } });
    EXPECT_EQ(player().x, 50);
    EXPECT_NEAR(player().y, 53, 1e-6);
    drag({ { 50, 47.9 }, { 70, 20 } });
    EXPECT_EQ(player().x, 50);
    const auto& opponent = *field->teams[1]->players[0];
    // The players of the other team stand at (1, 1) since place(), and a drag from there doesn't
    // move them.
    drag({ { 1, 1 }, { 20, 20 } });
    EXPECT_EQ(opponent.x, 1);
}

TEST_F(PlayEditorTest, ABallDraggedToAPlayerReplacesHisOwn)
{
    place(30, 20, 20);
    const auto carried = make<FieldBall>(*field), free = make<FieldBall>(*field);
    carried->x = 30;
    carried->y = 20;
    free->x = free->y = 40;
    field->addBall(carried);
    field->addBall(free);
    // Player and ball refer to each other, so both sides have to be set here, and both are checked
    // below.
    carried->player = &player();
    player().ball = carried;
    draw(Field::MODE_STRATEGY);

    // The ball is dropped 2 units beside the path from x = 30 to x = 50 and snaps onto it: t = (42
    // - 30) / 20 = 0.6, with y = 20. The former ball stays on the field without a player.
    drag({ { 39, 40 }, { 42, 22 } });
    EXPECT_EQ(player().ball, free);
    EXPECT_EQ(carried->player, nullptr);
    EXPECT_NEAR(free->t, 0.6, 1e-6);
    EXPECT_NEAR(free->y, 20, 1e-6);
    EXPECT_EQ(field->balls.size(), 2);

    drag({ { 29, 20 }, { 30, 22 } });
    EXPECT_EQ(field->balls.size(), 2);
    // Dragged 8 units off the path, the ball is let go by its player.
    drag({ { 42, 20 }, { 42, 28 } });
    EXPECT_EQ(free->player, nullptr);
}
