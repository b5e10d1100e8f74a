// Portraits from the social network, and the picture of the model in the menu.
#include "assets/AssetsManager.h"
#include "config/settings/ServiceSettings.h"
#include "engine/Log.h"
#include "engine/draw/Picture.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "state/Config.h"

namespace game {

// ---- portraits

void AssetsManager::GetSpriteAvatarByFacebookId(Ref<Image> imageToDisplay, Text id, bool forceGet) {
    startRoutine(showPortrait(imageToDisplay, id, true, forceGet));
}
// Never forced, so a portrait that has been fetched once is shown from the cache from then on.
void AssetsManager::GetSpriteOtherAvatarByFacebookId(Ref<Image> imageToDisplay, Text id) {
    startRoutine(showPortrait(imageToDisplay, id, false, false));
}

Routine AssetsManager::showPortrait(Ref<Image> image, Text id, bool isOwn, bool isForced) {
    // An empty id gets the default picture and no request. The player's own portrait is a single
    // field that is not tied to the id, so a changed id needs isForced to bring a new picture.
    Ref<Sprite> portrait = id.isEmpty() ? DefaultAvatar : isOwn ? avatar : avatarCache.get(id);
    if (!id.isEmpty() && (!portrait || isForced)) {
        auto transfer =
            Http::start({.address = ServiceSettings::get().portraitAddress + escapedForAddress(id.view()) +
                                    "/picture?width=100&height=100"});
        co_await until([transfer] { return transfer->isDone(); });
        auto& body = transfer->answer().body;
        // The answer must be good and its bytes must decode as a picture. If not, the routine ends
        // with the image untouched and nothing cached, so the next request tries again.
        bool isPicture = transfer->answer().isGood() && guarded("a portrait", [&] {
                             portrait = make<Sprite>(Picture::fromFile(
                                 {reinterpret_cast<const uint8_t*>(body.data()), body.size()}));
                         });
        if (!isPicture) co_return;
        if (isOwn)
            avatar = portrait;
        else
            avatarCache.set(id, portrait);
    }
    // Tested after the wait, because the image may have gone with its screen while the transfer
    // ran.
    if (image) image->setPicture(portrait);
}

// ---- the model in the menu

Ref<engine::Camera> AssetsManager::Camera() {
    // Searched for on each call until a camera with the tag is found, then kept.
    if (!m_Camera) m_Camera = engine::Camera::withTag("PivotCamera");
    return m_Camera;
}

static Ref<Sprite> newPicture() {
    return make<Sprite>(
        std::make_shared<Picture>(Picture::Target{.width = Config::GetRenderTextureSizeInMainMenu(),
                                                  .height = Config::GetRenderTextureHSizeInMainMenu(),
                                                  .depth = true}));
}

Ref<Sprite> AssetsManager::GetTexture() {
    if (!texture) texture = newPicture();
    // A camera that already draws into a picture is left alone. Without a camera the texture is
    // still returned, and a later call connects it.
    if (auto camera = Camera(); camera && !camera->picture()) camera->drawInto(texture);
    return texture;
}

Ref<Sprite> AssetsManager::ResizeTexture() {
    // GetTexture makes a picture if there is none and connects a camera that has none, so both
    // must be cleared to get the new size from Config. If the camera is missing or draws into
    // nothing, the old texture stays.
    if (auto camera = Camera(); camera && camera->picture()) {
        camera->drawInto(Ref<Sprite>());
        texture = nullptr;
    }
    return GetTexture();
}

void AssetsManager::ReleaseRenderTexture() {
    // Uses the field and not Camera(), so that releasing does not search for a camera. It must be
    // disconnected before the reference to it is dropped.
    if (m_Camera) m_Camera->drawInto(Ref<Sprite>());
    m_Camera = nullptr;
    texture = nullptr;
}

}
