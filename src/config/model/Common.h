#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

// Two bounds.
struct RangeConfig : Record {
    MESSAGE(RangeConfig);
    MEMBER(1, Min, int32_t);
    MEMBER(2, Max, int32_t);
};

// Point or range.
struct Vector2D : Record {
    MESSAGE(Vector2D);
    MEMBER(1, x, float);
    MEMBER(2, y, float);
};

// Point.
struct Vector3D : Record {
    MESSAGE(Vector3D);
    MEMBER(1, x, float);
    MEMBER(2, y, float);
    MEMBER(3, z, float);
};

// Lets a list of string lists travel.
struct ListStringWrapper : Record {
    MESSAGE(ListStringWrapper);
    MEMBER(1, List, core::List<Text>);
};

// Level tables of one bot.
struct DictionaryWrapper : Record {
    MESSAGE(DictionaryWrapper);
    MEMBER(1, Dictionary,
           Map<int32_t, List<float>>);      // by campaign index: values in the order of the bot's DataName
    MEMBER(2, Models, Map<int32_t, Text>);  // model name by campaign index
};

// Lets a list of integer maps travel.
struct DictionaryIntWrapper : Record {
    MESSAGE(DictionaryIntWrapper);
    MEMBER(1, Dictionary, Map<int32_t, int32_t>);
};

}
