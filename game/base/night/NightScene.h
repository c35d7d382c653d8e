// What the night's windows and DefenceModuleProcess do to the motel: light, camera, health bars and figures.
#pragma once

#include "game/Common.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/NightRules.h"

namespace game {

class BuildingUnit;

namespace night {

bool InMotel();

// Table rows and figures for the coming night. A row is null if the tables lack it.
const MonsterWavesFix* Waves();
const MonsterLevelFix* Monsters();  // by the tower's record, because its object may be destroyed already
const DefenseGateFix* Turret();
rules::NightCosts LostAsleep();  // what the night costs if the player does not stand watch
BuildingUnit* UnitOf(const std::shared_ptr<BuildingNet>& building);  // null once the building has been destroyed

// SoundAt plays a clip of AudioClips/Sound, which is heard from `place`.
void SoundAt(std::string_view clip, Vec3 place, float volume = 1);

void SetGrey(float amount);
void Darken();
void LookAtTheGate();  // from the place of the scene's object "GateView"
void HandCameraToPlayer();
void TakeCameraBack();

void AddBuildingBars(bool shown);
void RemoveBuildingBars();

// OpenTheField extends the walking grid to the monsters' lair, and opens the gate, so that only the door shuts it.
void OpenTheField(bool open);
// Monsters without a building wait before the gate, or inside it once the door has fallen.
void LetThemWaitInTheYard(bool inTheYard);
// RestoreDay restores colour, light, figures, camera and destroyed buildings. It does no harm if the night has changed
// none of them.
void RestoreDay();

}  // namespace night
}  // namespace game
