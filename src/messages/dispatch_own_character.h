/*
 * Declares how messages about the player's own character reach the client; the handlers share one
 * signature, a client and a reader, so that they fit the rows of a message table.
 */
#pragma once

#include "world/entities.h"

// Both are only passed by reference here, so declaring them is enough.
class ByteReader;
class ClientInstance;

// The player's own character: the whole load, and what changes later.

void handleCharacterMessage(ClientInstance& client, ByteReader& in);

void onOwnCharacterLoad(ClientInstance& client, ByteReader& in);
void onOwnClass(ClientInstance& client, ByteReader& in);
void onSkillList(ClientInstance& client, ByteReader& in);
void onMoneyAndHealth(ClientInstance& client, ByteReader& in);
void onOwnHp(ClientInstance& client, ByteReader& in);
void onOwnMp(ClientInstance& client, ByteReader& in);
void onBoxSorted(ClientInstance& client, ByteReader& in);
void onHeldGoldKept(ClientInstance& client, ByteReader& in);
void onSkillLearned(ClientInstance& client, ByteReader& in);
void onStoredSkillBar(ClientInstance& client, ByteReader& in);
void updateLearnedSkill(ClientInstance& client, ByteReader& in);
void onPlayerCommands(ClientInstance& client, ByteReader& in);

// Takes a finished skill and no reader, unlike the handlers above.
void addLearnedSkill(ClientInstance& client, const SkillPtr& skill);
