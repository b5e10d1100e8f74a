#pragma once
#include "game.h"

namespace game {

// Puts stars in place of whole words, whatever their case. In a word, * stands for any letters and ? for one.
class Censor {
public:
    explicit Censor(const List<Text>& censoredWords);
    Text CensorText(const Text& text) const;

private:
    std::vector<std::u32string> words_;
};

}
