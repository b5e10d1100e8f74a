#pragma once
#include "codec/Protobuf.h"
#include "game.h"

namespace game {

// Turns records into the bytes of data files and protocol-buffer bodies, and back. Records are named by their
// class and held by reference; lists, maps, their entries and enumerations are their own type:
//     Deserialize<GameConfig>(bytes)->Weapons
class ConfigDataProtobufSerializer {
public:
    template <class T> static Held<T> Deserialize(const Bytes& arrayData) {
        if constexpr (requires { typename T::Whole; }) {
            T entry{};
            codec::decodeEntry(core::typeOf<typename T::Whole>, &entry, core::viewOf(arrayData));
            return entry;
        } else
            return codec::decode<T>(core::viewOf(arrayData));
    }

    // ---- not used by the game
    // Null for a null record.
    template <class T> static Bytes Serialize(const T& t) {
        codec::Output output;
        if constexpr (requires { typename T::Whole; })
            codec::encodeEntry(core::typeOf<typename T::Whole>, &t, output);
        else {
            if constexpr (std::is_convertible_v<std::nullptr_t, T>)
                if (!t) return nullptr;
            codec::encode(core::typeOf<T>, &t, output);
        }
        return core::toBytes(output.bytes());
    }
};

}
