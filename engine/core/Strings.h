// Strings.h has small helpers for UTF-8 text. The locale never matters.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Split keeps empty parts; an empty text has one.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);
std::string ToLower(std::string_view text);  // ASCII letters only

// ParseInt and ParseFloat return nothing unless the whole text, apart from blanks around it, is the number.
std::optional<int> ParseInt(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);

// PopCharacter takes the first character off the text. Broken bytes read as U+FFFD, one by one.
char32_t PopCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

int CountCharacters(std::string_view text);
int CountUtf16Units(std::string_view text);  // how servers measure a nickname
std::string_view FirstCharacters(std::string_view text, int count);

}  // namespace engine
