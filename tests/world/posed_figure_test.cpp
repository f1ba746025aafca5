/*
 * Checks how a character is put together from head, body and leg, and what is painted with him:
 * bag, flag, hat and mount. PosedFigure works out places and frames for a pose, and the paint
 * methods of the character use pictures from several caches. Tests fill those caches by hand and
 * count the boxes that a paint call leaves on the surface. Painting also changes the character,
 * for example his height and shownPose, so the order of the calls matters.
 */
#include "world/people/posed_figure.h"

#include <gtest/gtest.h>

#include "gfx/game_display.h"
#include "gfx/image.h"
#include "gfx/picture_unpacker.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "practice/world/tables.h"
#include "screens/front/create_char_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/painted_boxes.h"
#include "tests/support/sent_requests.h"
#include "world/data/game_data.h"
#include "world/data/game_data_records.h"
#include "world/data/icon_records.h"
#include "world/people/players.h"

namespace {

class FigureTest : public testing::Test {
protected:
    // The practice parts have to be in the game data before any figure looks up its ids. A bagId
    // of -1 means no bag.
    FigureTest() {
        for (const PartTemplate& part : practice::parts())
            client.gameData->partTemplates.entries.push_back(std::make_shared<PartTemplate>(part));
        who->headId = 64;
        who->bodyId = 1;
        who->legId = 2;
        who->bagId = -1;
    }

    HeadlessApp host;
    ClientInstance& client = host.client();
    const CharacterPtr who = std::make_shared<Character>(client);
};

/// A body in the place of a leg is a figure torn apart, and runs out of frames in some pose.
TEST_F(FigureTest, NewCharactersStandOnTheirLegs) {
    const auto& parts = client.gameData->partTemplates;
    for (std::size_t race = 0; race < 3; ++race) {
        const PartTemplate* body = parts.find(CreateCharScreen::bodyIds[race]);
        const PartTemplate* leg = parts.find(CreateCharScreen::legIds[race]);
        for (const int headId : CreateCharScreen::headIds[race]) {
            const PartTemplate* head = parts.find(headId);
            // Kind 0 is a head, 1 a body and 2 a leg.
            EXPECT_EQ(std::vector({head->kind, body->kind, leg->kind}), (std::vector{0, 1, 2}));
            for (int pose = 0; pose < std::ssize(Character::partFrames); ++pose) {
                const PosedFigure figure(client, 0, 0, 1, pose);
                // A smaller y is higher, so the head begins above the body in every pose.
                EXPECT_LT(figure.topOf(head, Character::slotHead), figure.topOf(body, Character::slotBody))
                    << pose;
                // An imageId of -1 is the answer when there is no frame.
                EXPECT_NE(figure.frameOf(leg, Character::slotLeg).imageId, -1) << pose;
            }
        }
    }
}

TEST_F(FigureTest, PartsHangTogetherOnBothSides) {
    // One frame with image 7, moved 3 across and -4 down. In pose 0 the head hangs 13 beside and
    // 34 above the figure's point, which gives 90 facing right and 110 facing left: both the 13
    // and the 3 are mirrored.
    const PartTemplate part{.kind = 0, .frames = {{7, 3, -4}}};
    const PosedFigure right(client, 100, 200, 1, 0), left(client, 100, 200, -1, 0);
    EXPECT_EQ(right.leftOf(&part, Character::slotHead), 100 - 13 + 3);
    EXPECT_EQ(left.leftOf(&part, Character::slotHead), 100 + 13 - 3);
    EXPECT_EQ(right.topOf(&part, Character::slotHead), 200 - 4 - 34);
    EXPECT_EQ(right.frameOf(nullptr, Character::slotHead).imageId, -1);
}

TEST_F(FigureTest, PaintingMeasuresTheHeadAndAsksOnceForABag) {
    SentRequests& sent = SentRequests::of(client);
    who->paintParts(*client.surface, 50, 60, 1, 0, true);
    const int usualHeight = who->height, usualTop = who->bodyTop;
    EXPECT_GT(usualHeight, 20);
    // Painted 340 pixels lower, as in a panel, he must keep the same bodyTop.
    who->paintParts(*client.surface, 50, 400, 1, 0, true);
    EXPECT_EQ(who->bodyTop, usualTop) << "a banner stays over him while a panel shows him, too";
    who->bound = true;
    who->paintParts(*client.surface, 50, 60, 1, 0, true);
    EXPECT_EQ(who->height, 60);

    who->bagId = 3;
    // The first paint asks for the unknown bag, and the next two must not ask again while no
    // answer has come.
    for (int i = 0; i < 3; ++i) who->paintParts(*client.surface, 50, 60, -1, 0, true);
    EXPECT_EQ(sent.messages.size(), 1u);
    // The icons are filled in as if the answer had come, and the next paint moves on to the second
    // of them.
    client.idRecords->bagFrames[3]->recordIcon = {1, 2};
    who->paintParts(*client.surface, 50, 60, 1, 0, true);
    EXPECT_EQ(who->bagFrame, 1);

    // No part has this id.
    who->headId = 9999;
    EXPECT_NO_THROW(who->paintParts(*client.surface, 50, 60, 1, 0, true)) << "the rest is painted";
}

TEST_F(FigureTest, NobodyIsSeenWithoutHisBodyWhileItIsUnpacked) {
    constexpr int standing = 0, running = 2, pictureCount = 4000;
    // Comes before the cache is filled: at() throws for an id that has no place in it, and 4000
    // bytes make room for ids up to 3999.
    client.smallImages->setCheckBytes(Bytes(pictureCount));
    // Gives the three parts of one pose the same picture. Poses may share an image, so a call for
    // one pose can change part of another.
    const auto setPictures = [&](int pose, const ImagePtr& picture) {
        const PosedFigure figure(client, 0, 0, 1, pose);
        const auto& parts = client.gameData->partTemplates;
        for (const int id : {figure.frameOf(parts.find(who->headId), Character::slotHead).imageId,
                             figure.frameOf(parts.find(who->bodyId), Character::slotBody).imageId,
                             figure.frameOf(parts.find(who->legId), Character::slotLeg).imageId})
            client.smallImages->smallCache.at(static_cast<std::size_t>(id)) =
                std::make_unique<SmallImageSource::Small>(SmallImageSource::Small{.image = picture});
    };
    // Asks for the running pose each time; which pose is really painted shows in shownPose.
    const auto countParts = [&] {
        return paintedBoxes(*client.surface,
                            [&](DrawSurface& g) { who->paintParts(g, 50, 60, 1, running, true); })
            .size();
    };
    // Made with a size alone, this one counts as not yet unpacked, unlike the blank image below.
    const ImagePtr packed = std::make_shared<Image>(8, 8, client.surface->zoom);
    const ImagePtr unpacked = Image::createBlankImage(client, 8, 8);
    setPictures(standing, packed);
    setPictures(running, packed);
    // Nothing at all is painted, rather than some parts without the others.
    EXPECT_EQ(countParts(), 0u);
    // The running pose now has its head but neither body nor leg, so the standing pose, which is
    // complete, is painted in its place.
    setPictures(standing, unpacked);  // with the same head
    EXPECT_EQ(countParts(), 3u);
    EXPECT_EQ(who->shownPose, standing);
    setPictures(running, unpacked);
    EXPECT_EQ(countParts(), 3u);
    EXPECT_EQ(who->shownPose, running);
}

TEST_F(FigureTest, AFlagFliesOverItsOwnerNotOverHisPictureInAPanel) {
    constexpr int flag = 5;
    client.smallImages->setCheckBytes(Bytes(flag + 1));
    client.smallImages->smallCache.at(flag) = std::make_unique<SmallImageSource::Small>(
        SmallImageSource::Small{.image = Image::createBlankImage(client, 16, 16)});
    who->flagId = 1;
    who->flagImageId = flag;
    const auto count = [&](const auto& paint) { return paintedBoxes(*client.surface, paint).size(); };
    // The parts have no pictures in this test, so the one box is the flag.
    EXPECT_EQ(count([&](DrawSurface& g) { who->paintBody(g); }), 1u);
    EXPECT_EQ(count([&](DrawSurface& g) { who->paintParts(g, 50, 60, 1, 0, false); }), 0u);
}

TEST_F(FigureTest, ANewHatTakesThePlaceOfTheOldOne) {
    client.storedImages->putStoredImage("hat_sau_1", Image::createBlankImage(client, 16, 16), 1);
    // The figure is far from the character's own place, so a hat painted at his own x would fail
    // the check on the left edge.
    const PosedFigure inAPanel(client, 400, 60, 1, 0);
    const auto paintHat = [&](DrawSurface& g) { who->paintHatBack(g, inAPanel, 0, 30); };
    who->hatId = 1;
    paintHat(*client.surface);
    EXPECT_TRUE(who->hatPictures.back);
    const auto hats = paintedBoxes(*client.surface, paintHat);
    ASSERT_EQ(hats.size(), 1u);
    EXPECT_GT(hats[0].left, 350) << "on the head, wherever that is painted";
    // No picture is stored for hat 2. The old one has to go at once instead of staying on until a
    // new one arrives.
    who->hatId = 2;
    paintHat(*client.surface);
    EXPECT_FALSE(who->hatPictures.back);
}

TEST_F(FigureTest, EachMountOfTheClientsOwnIsPaintedWhole) {
    constexpr int dragon = 396, lastFrame = 4;
    // sheets is the number of boxes that the back and the front of a mount leave together: two for
    // 347, 350 and the dragon, one for the others.
    const struct {
        int id, race;
        std::size_t sheets;
        float width, height;
    } rides[] = {{346, 0, 1, 50, 40}, {347, 1, 2, 50, 40}, {348, 2, 1, 50, 40},    {349, 0, 1, 50, 40},
                 {350, 1, 2, 50, 40}, {351, 2, 1, 50, 40}, {dragon, 0, 2, 60, 60}, {dragon, 1, 2, 60, 60}};
    client.display->screenWidth = 500;
    client.players->loadImages();
    // The unpacker has to hand its pictures over before the first paint, or there would be nothing
    // to count.
    client.unpacker->handOver();
    for (const auto& ride : rides) {
        SCOPED_TRACE(testing::Message() << ride.id << " of race " << ride.race);
        who->takeMount(ride.id);
        who->startMountArrival(who->charId, 1, ride.race);
        // Riding, place and frame are set directly, which skips the arrival. In the last frame a
        // wrong frame size would reach past the sheet and give a smaller box.
        who->mount.riding = true;
        who->mount.x = 100;
        who->mount.seqIndex = lastFrame;
        const auto painted = paintedBoxes(*client.surface, [&](DrawSurface& g) {
            who->paintMountBack(g);
            who->paintMount(g);
        });
        EXPECT_EQ(painted.size(), ride.sheets);
        for (const PaintedBox& box : painted) {
            EXPECT_EQ(box.right - box.left, ride.width);
            EXPECT_EQ(box.bottom - box.top, ride.height);
        }
    }
}

TEST_F(FigureTest, AnimatedHeadsTakeTurns) {
    std::vector<int> shown;
    // The character's own tick count drives the loop: 0, 4 and 8 show that the head changes every
    // four ticks.
    for (who->headAnimTicks = 0; who->headAnimTicks < 12; who->headAnimTicks += 4)
        shown.push_back(who->resolveAnimatedHead(542));
    EXPECT_EQ(shown, (std::vector{542, 543, 542}));
    // Only the first head of the pair is animated; the second stands for itself.
    EXPECT_EQ(who->resolveAnimatedHead(543), 543);
    EXPECT_FALSE(who->isAnimatedHead(543));
}

}  // namespace
