#include "automation/input_prompt.h"

#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/text_prompt.h"
#include "world/people/character.h"
#include "world/people/players.h"

void InputPrompt::openInputPrompt(TextPrompt& prompt, const std::string& title, const std::string& hint) {
    constexpr int longestNumber = 10;
    openInputPromptMode(prompt, title, hint, InputMode::number);
    prompt.field.maxLength = longestNumber;
}

void InputPrompt::openInputPromptMode(TextPrompt& prompt, const std::string& title, const std::string& hint,
                                      InputMode mode) {
    prompt.title = title;
    prompt.field.placeholder = hint;
    prompt.field.setInputMode(mode);
    prompt.field.caretHold = 10;
    // The shared prompt has no listener before the first chat.
    prompt.open(prompt.listener ? prompt.listener : client.world.get(), "");
}

void InputPrompt::openPanelInput() {
    constexpr int price = 5;
    client.dialogs->closeDialog();
    if (client.players->getMyCharacter()->getTotalStatPair() < price)
        return client.dialogs->showOkDialog(client.texts->text(textKey::tooFewGemsToChat));
    client.panel->openPrompt(client.texts->text(textKey::enterWorldChat), "Chat", InputMode::text);
}
