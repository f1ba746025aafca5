#pragma once

/// Places of those texts of the table that the program's own buttons and hints ask for.
namespace textKey {
inline constexpr int serverOff = 26;
inline constexpr int chooseServer = 62;
inline constexpr int noAccount = 65;  ///< a list
inline constexpr int server = 79;
inline constexpr int pleaseWait = 89;
inline constexpr int restart = 95;     ///< after an error
inline constexpr int raceNames = 106;  ///< a list
inline constexpr int close = 131;
inline constexpr int erase = 135;
inline constexpr int next = 137;
inline constexpr int yes = 141;
inline constexpr int no = 142;
inline constexpr int chat = 144;
inline constexpr int ok = 146;
inline constexpr int cancel = 151;
inline constexpr int askToLeave = 155;
inline constexpr int pressYToAgree = 244;  ///< the seconds and a ")" follow
inline constexpr int chatWithPlayer = 250;
}  // namespace textKey
