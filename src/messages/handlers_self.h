/*
 * Declares the handlers for messages about the player's own character, along with a few that can
 * concern others. They share one signature, so a single function type can hold a pointer to any of
 * them, and they return nothing: their results are the changes made through the client.
 */
#pragma once

// Forward declarations are enough while both types are taken by reference.
class ByteReader;
class ClientInstance;

// Messages about the own character.

// death, revival, gains, side objectives
void onMeDie(ClientInstance& client, ByteReader& in);
void onMeRevive(ClientInstance& client, ByteReader& in);
void onMePowerGain(ClientInstance& client, ByteReader& in);
void onPendingGoldGain(ClientInstance& client, ByteReader& in);
// Lowers the pending gold by what it adds to the real gold, unlike the two plain gains.
void onPendingGoldToGold(ClientInstance& client, ByteReader& in);
void onMeCounters(ClientInstance& client, ByteReader& in);
void onMeGoldGain(ClientInstance& client, ByteReader& in);
void onObjectiveAdd(ClientInstance& client, ByteReader& in);
void onObjectiveProgress(ClientInstance& client, ByteReader& in);

// its numbers
void onMyStats(ClientInstance& client, ByteReader& in);
void onLevelCaptions(ClientInstance& client, ByteReader& in);

// cooldowns, looks and power, of others too
void onActivityPoints(ClientInstance& client, ByteReader& in);
void onSkillCooldowns(ClientInstance& client, ByteReader& in);
void onAppearanceOverride(ClientInstance& client, ByteReader& in);
void onViewedCharPower(ClientInstance& client, ByteReader& in);

// its task
void onTaskGet(ClientInstance& client, ByteReader& in);
void onTaskNext(ClientInstance& client, ByteReader& in);
void onTaskUpdate(ClientInstance& client, ByteReader& in);
