#include "sandbox/kit/Words.h"

#include <cctype>

namespace Ferrowane {
namespace {

struct Line {
  const char* English;
  const char* French;
};

constexpr Line Lines[] = {
    {"SPIN", "JOUER"},
    {"AUTO", "AUTO"},
    {"STOP", "STOP"},
    {"MAX", "MAX"},
    {"PAYS", "GAINS"},
    {"BALANCE", "SOLDE"},
    {"BET", "MISE"},
    {"WIN", "GAIN"},
    {"Best win {0}", "Record {0}"},
    {"BIG WIN", "GROS GAIN"},
    {"Not enough coins", "Pas assez de jetons"},
    {"{0} FREE SPINS", "{0} TOURS GRATUITS"},
    {"FREE SPINS", "TOURS GRATUITS"},
    {"{0} OF {1}", "{0} SUR {1}"},
    {"Free spins won {0}", "Tours gratuits : {0}"},
    {"{0} anywhere give {1} free spins", "{0} n'importe où donnent {1} tours gratuits"},
    {"WILD", "JOKER"},
    {"stands for every symbol that pays", "remplace tous les symboles qui paient"},
    {"{0} lines, from left to right", "{0} lignes, de gauche à droite"},
    {"{0} JACKPOT", "JACKPOT {0}"},
    {"Jackpots: in the middle row, from a bet of {0}",
     "Jackpots : sur la rangée du milieu, dès une mise de {0}"},
};

void Replace(std::string& text, std::string_view mark, std::string_view by) {
  if (const std::size_t at = text.find(mark); at != text.npos) text.replace(at, mark.size(), by);
}

}  // namespace

Words::Words(std::string_view locale)
    : isFrench_(locale.size() >= 2 && std::tolower(locale[0]) == 'f' && std::tolower(locale[1]) == 'r') {}

std::string Words::Text(Word word, std::string_view first, std::string_view second) const {
  std::string text = isFrench_ ? Lines[word].French : Lines[word].English;
  Replace(text, "{0}", first);
  Replace(text, "{1}", second);
  return text;
}

std::string Words::Number(std::int64_t number) const {
  std::string text = std::to_string(number);
  for (std::size_t at = text.size(); at > 3 && std::isdigit(text[at - 4]);) {
    at -= 3;
    text.insert(at, isFrench_ ? "\u00a0" : ",");
  }
  return text;
}

}  // namespace Ferrowane
