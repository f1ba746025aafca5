#pragma once

/// What the automation asks for through a text prompt. The title tells where the answer goes; behind
/// one that ends with "- " stands a number.
namespace promptTitle {
inline constexpr const char* gameSpeed = "Nhập tốc độ game";
inline constexpr const char* runSpeed = "Nhập tốc độ chạy";
inline constexpr const char* frameRate = "Nhập FPS";
inline constexpr const char* statTarget = "Tăng đến mức";
inline constexpr const char* beanHp = "% HP";
inline constexpr const char* beanMp = "% MP";
inline constexpr const char* beanInterval = "Thời gian ăn đậu";
inline constexpr const char* buttonItem = "Nhập ID item - ";
inline constexpr const char* buttonSign = "Nhập ký hiệu - ";
inline constexpr const char* buttonChat = "Nhập nội dung - ";
inline constexpr const char* buttonPlace = "Nhập vị trí nút - ";

/// Of the game panel's prompt.
inline constexpr const char* starCount = "Nhập số sao cần đập";
inline constexpr const char* optionValue = "Nhập chỉ số mong muốn";
}  // namespace promptTitle
