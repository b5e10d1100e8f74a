#pragma once

namespace engine {

// Makes ready what the loaded templates and sounds will need when they first show or sound, so that no frame
// has to: every mesh of their models, and the samples. Needs a device. A scene that loads its templates as it
// is created thus pays for them while the window still shows the picture of its loading.
void warmUpLoadedAssets();

}
