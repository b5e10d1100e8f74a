#pragma once
#include "codec/Base64.h"
#include "codec/Protobuf.h"
#include "engine/net/RealtimeValue.h"
#include "game.h"

namespace game {

// Records travel over the hub as Base64 of their bytes. Null for what is none.
template <class T> Ref<T> recordIn(const RealtimeValue& argument) {
    auto bytes = codec::fromBase64(argument.text().view());
    try {
        return bytes ? codec::decode<T>(viewOf(*bytes)) : nullptr;
    } catch (const codec::Failure&) {
        return nullptr;
    }
}

}
