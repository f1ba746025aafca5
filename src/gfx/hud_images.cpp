/*
 * Assigns the pictures of the fight and status display to the fields of HudImages. Two tables pair
 * a field with a path, and load() walks them, handing each path to the unpacker together with the
 * field to fill. Bars made of several pieces get their paths from numbers, and strips are wrapped
 * into an ImageRegion once their picture is there. The menu picture alone takes another way and is
 * assigned directly.
 */
#include "gfx/hud_images.h"

#include <cstddef>
#include <memory>
#include <string>

#include "gfx/image_region.h"
#include "gfx/picture_files.h"
#include "gfx/picture_unpacker.h"
#include "host/client_instance.h"

namespace {

// Names a field of the class, not of an object, so the tables can be constants; load() joins the
// row with its own object.
struct HudPictureRow {
    ImagePtr HudImages::*image;
    const char* path;
};

// A further picture needs a field in HudImages and a row here, and no change in load(). Rows are
// passed to the unpacker in this order.
constexpr HudPictureRow hudPictures[] = {
    {&HudImages::versusImage, "/mainImage/i_vs.png"},
    {&HudImages::lifeImage, "/mainImage/i_charlife.png"},
    {&HudImages::imgHp, "/mainImage/i_hp.png"},
    {&HudImages::battleFrameImage, "/mainImage/i_khung.png"},
    {&HudImages::imgBtnl, "/mainImage/myTexture2dbtnl.png"},
    {&HudImages::imgBtnlf, "/mainImage/myTexture2dbtnlf.png"},
    {&HudImages::imgBtnl2, "/mainImage/myTexture2dbtnl2.png"},
    {&HudImages::imgBtnlf2, "/mainImage/myTexture2dbtnlf2.png"},
    {&HudImages::imgPanel, "/mainImage/myTexture2dpanel.png"},
    {&HudImages::imgPanel2, "/mainImage/panel2.png"},
    {&HudImages::hpImage, "/mainImage/myTexture2dHP.png"},
    {&HudImages::imgSpBar, "/mainImage/SP.png"},
    {&HudImages::hpLostImage, "/mainImage/myTexture2dhpLost.png"},
    {&HudImages::imgMpLost, "/mainImage/myTexture2dmpLost.png"},
    {&HudImages::imgMpBar, "/mainImage/myTexture2dMP.png"},
    {&HudImages::imgSkillSlot, "/mainImage/myTexture2dskill.png"},
    {&HudImages::imgSkillSlotActive, "/mainImage/myTexture2dskill2.png"},
    {&HudImages::imgFocus, "/mainImage/myTexture2dfocus.png"},
    {&HudImages::imgMarkRed, "/mainImage/tm-do.png"},
    {&HudImages::imgMarkYellow, "/mainImage/tm-vang.png"},
    {&HudImages::imgMarkGrey, "/mainImage/tm-xam.png"},
    {&HudImages::imgMarkBlue, "/mainImage/tm-xanh.png"},
    {&HudImages::imgNut, "/mainImage/myTexture2dnut.png"},
    {&HudImages::imgNutFocused, "/mainImage/myTexture2dnutF.png"},
    {&HudImages::taskArrowImage, "/mainImage/myTexture2darrow3.png"},
    {&HudImages::darkSkyImage, "/bg/trans.png"},
    {&HudImages::imgStat, "/mainImage/myTexture2dstat.png"},
    {&HudImages::handCursorImage, "/mainImage/myTexture2dbantay.png"},
    {&HudImages::goldImage, "/mainImage/myTexture2dimgMoney.png"},
    {&HudImages::goldBarImage, "/mainImage/thoivang.png"},
    {&HudImages::gemImage, "/mainImage/myTexture2dimgDiamond.png"},
    {&HudImages::lockedGemImage, "/mainImage/luongkhoa.png"},
    {&HudImages::ticketImage, "/mainImage/ticket12.png"},
    {&HudImages::starImage, "/mainImage/star.png"},
    {&HudImages::emptyStarImage, "/mainImage/starE.png"},
    {&HudImages::star8Image, "/mainImage/star8.png"},
};

// Kept apart from the others, yet load() passes these on without a condition, whatever the device.
constexpr HudPictureRow touchPictures[] = {
    {&HudImages::imgArrow, "/mainImage/myTexture2darrow.png"},
    {&HudImages::imgArrow2, "/mainImage/myTexture2darrow2.png"},
    {&HudImages::chatButtonImage, "/mainImage/myTexture2dchat.png"},
    {&HudImages::chatButtonDownImage, "/mainImage/myTexture2dchat2.png"},
    {&HudImages::imgFocusPressed, "/mainImage/myTexture2dfocus2.png"},
    {&HudImages::imgBean0, "/mainImage/myTexture2dPea0.png"},
    {&HudImages::imgBean1, "/mainImage/myTexture2dPea1.png"},
    {&HudImages::imgBean2, "/mainImage/myTexture2dPea2.png"},
    {&HudImages::imgBean3, "/mainImage/myTexture2dPea3.png"},
    {&HudImages::imgAnalog1, "/mainImage/myTexture2danalog1.png"},
    {&HudImages::imgAnalog2, "/mainImage/myTexture2danalog2.png"},
    {&HudImages::imgFire0, "/mainImage/myTexture2dfirebtn0.png"},
    {&HudImages::imgFire1, "/mainImage/myTexture2dfirebtn1.png"},
};

}  // namespace

void HudImages::load() {
    // The number picks the bar and the index its piece: "2" with index 1 reads
    // "/mainImage/myTexture2dlineColor21.png". The size of BarPieces sets how many files there
    // must be, counted from 0.
    const auto loadBar = [&](BarPieces& pieces, const std::string& number) {
        for (std::size_t i = 0; i < pieces.size(); ++i)
            client.unpacker->loadScaled(
                "/mainImage/myTexture2dlineColor" + number + std::to_string(i) + ".png", pieces[i]);
    };
    const auto loadStrip = [&](ImageRegionPtr& strip, const char* path, int width, int height) {
        // The callback refers to the strip itself but copies width and height, which are gone once
        // loadStrip returns. So it may run later, provided that this HudImages still exists at the
        // same address.
        client.unpacker->loadScaled(path, [&strip, width, height](const ImagePtr& picture) {
            strip = std::make_shared<ImageRegion>(picture, width, height);
        });
    };
    // The returned picture is in the field before the next line runs, so code after load() need
    // not wait for the unpacker to have it.
    imgMenu = client.pictures->loadScaledImage("/mainImage/myTexture2dmenu.png");  // its command is made next
    loadBar(imgBarFill, "0");
    loadBar(imgBarBack, "2");
    // `this->*row.image` is the field itself, not a copy of its pointer, so the unpacker gets the
    // very place that the picture belongs in.
    for (const HudPictureRow& row : hudPictures) client.unpacker->loadScaled(row.path, this->*row.image);
    for (const HudPictureRow& row : touchPictures) client.unpacker->loadScaled(row.path, this->*row.image);
    // The two numbers are the width and height given to the ImageRegion, 6 x 15 for the bar and 38
    // x 21 for the centre. They have to suit the picture files, as nothing here compares them.
    loadStrip(battleBarStrip, "/mainImage/i_pve_bar_0.png", 6, 15);
    loadStrip(battleCentreStrip, "/mainImage/i_pve_bar_1.png", 38, 21);
}
