/*
 * Turns the phone's id into the hexadecimal digits of its MD5 hash.
 */
#include "framework/util/DeviceIDManager.h"
#include "engine/device/Phone.h"
#include <openssl/evp.h>

namespace game::DeviceIDManager {

// An empty id is passed through, since its hash would look like a real one shared by such devices.
Text GetDeviceID() { return phone().id.isEmpty() ? phone().id : calcMd5(phone().id); }

Text calcMd5(const Text& srcStr) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(srcStr.view().data(), srcStr.view().size(), digest, &length, EVP_md5(), nullptr))
        throw Fault("this device cannot make MD5 hashes");
    std::string digits;
    for (unsigned i = 0; i < length; ++i)
        for (int half : {digest[i] >> 4, digest[i] & 15}) digits += "0123456789abcdef"[half];
    return digits;
}

}
