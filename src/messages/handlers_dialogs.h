#pragma once

#include <vector>

#include "ui/command_ptr.h"

class ByteReader;
class ClientInstance;

// Messages about questions, menus and texts.

/// The rest of a message: menu entries that all do the same. The tag logs where it breaks off.
std::vector<CommandPtr> readCaptions(ClientInstance& client, ByteReader& in, const char* tag, int action);

// questions and the captcha
void onServerQuestion(ClientInstance& client, ByteReader& in);
void onBackToStartMenu(ClientInstance& client, ByteReader& in);
void onCaptcha(ClientInstance& client, ByteReader& in);

void onCaptchaStart(ClientInstance& client, ByteReader& in);
void onCaptchaMiss(ClientInstance& client, ByteReader& in);
void onCaptchaDone(ClientInstance& client, ByteReader& in);

// replies to the login
void onServerMessage(ClientInstance& client, ByteReader& in);
void onServerNoticeLine(ClientInstance& client, ByteReader& in);
void onRegisterResult(ClientInstance& client, ByteReader& in);
void onShowCreateCharacter(ClientInstance& client, ByteReader& in);

// what an NPC says and offers
void onSellConfirm(ClientInstance& client, ByteReader& in);
void onServerMenu(ClientInstance& client, ByteReader& in);
void onNpcMenuDialog(ClientInstance& client, ByteReader& in);
void onOpenUiMenu(ClientInstance& client, ByteReader& in);
void onNpcTalk(ClientInstance& client, ByteReader& in);
void onSingleOptionMenu(ClientInstance& client, ByteReader& in);
void onInputPrompt(ClientInstance& client, ByteReader& in);
