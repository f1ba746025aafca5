#pragma once

/// Records that several places read or write. What only one place knows is named there.
namespace recordName {
inline constexpr const char* clientVersion = "GameVersion";
inline constexpr const char* clientType = "clienttype";
inline constexpr const char* zoom = "lastZoomlevel";  ///< of the stored pictures
inline constexpr const char* smallWindow = "levelScreenKN";
inline constexpr const char* lowGraphics = "lowGraphic";
inline constexpr const char* sound = "isPlaySound";
inline constexpr const char* analogPad = "analog";
inline constexpr const char* hidesServerNotices = "serverchat";
inline constexpr const char* showsWorldChat = "viewchat";
inline constexpr const char* chosenServer = "svselect";          ///< its place in the list
inline constexpr const char* chosenAddress = "svselectAddress";  ///< "host:port"; counts before the place
}  // namespace recordName
