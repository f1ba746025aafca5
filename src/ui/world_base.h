#pragma once

#include "ui/listeners.h"
#include "ui/screen.h"
#include "world/entities.h"

/// The world screen as what lies below it sees it.
class WorldBase : public Screen, public ActionListener, public TextListener {
public:
    using Screen::Screen;
    virtual NpcPtr npcInFocus() const = 0;     ///< of the player
    virtual void endEffects() = 0;             ///< those that lie over the map
    virtual void forgetPress() = 0;            ///< what it had begun with the pointer
    virtual bool isSceneStarting() const = 0;  ///< flashes lead to a great figure: no menu, no text
    virtual bool isSummonViewHeld() const = 0;
    virtual void onFallen() = 0;               ///< the player
    virtual void endRevival() = 0;             ///< he stands again
    virtual void offerMenu(bool offered) = 0;  ///< beginners get it after some steps
    virtual void endLoading() = 0;             ///< a screen is shown, this one or another
};
