#pragma once

// The physics layers that game code names, and the masks of what shots and views meet.
namespace game::Layers {

constexpr int Default = 0, Water = 4, RemotePlayer = 9, MapBorder = 10, LocalPlayer = 12, Armor = 14;
constexpr int WallMask = 1 << MapBorder | 1 << Default | 1 << Armor;
constexpr int BodyWalMask = WallMask | 1 << RemotePlayer;

}
