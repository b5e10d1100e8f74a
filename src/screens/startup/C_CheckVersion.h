#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

namespace game {

struct GetVersionResponseData;
struct Version;

// The first thing that a start does: asks the server which version of the game is current, and learns which
// data belongs to it. Another version than this one, be it newer or older, sends the player to the store.
class C_CheckVersion : public TMK_UIComponent {
    COMPONENT(C_CheckVersion, TMK_UIComponent);
    INPUTS(SocketI_CheckVersion);
    OUTPUTS(SocketO_CheckVersion);

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override { Init(); }
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    void Init();
    void GetVersion();

private:
    void OnGetVersionSuccess(Response<GetVersionResponseData> response);
    void OnGetVersionError();
    void OnCheckSuccess(Ref<Version> version);
    Routine ChangeLayer(bool isNewUser);
    Routine WaitToGoUpdate(Text url);
};

}
