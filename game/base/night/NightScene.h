// What the night's windows and its process do to the motel: light, camera, bars and people.
#pragma once

#include "game/Common.h"
#include "game/data/buildings/BuildingNet.h"
#include "game/data/rules/NightRules.h"

namespace game {

class BuildingUnit;

namespace night {

bool InMotel();
bool DayHasRunOut();  // and the server holds the clock until the night is begun

// Rows and figures of the coming night. The rows are null if the tables lack them.
const MonsterWavesFix* Waves();
const MonsterLevelFix* Monsters();  // by the tower's record, since its figure may have fallen already
const DefenseGateFix* Turret();
int FoodForSupper();
rules::NightCosts LostAsleep();                                      // if nobody watches tonight
std::string NamesOf(const std::vector<std::string>& buildings);      // by GUID, each name once
BuildingUnit* UnitOf(const std::shared_ptr<BuildingNet>& building);  // none once it has been destroyed

// A clip of AudioClips/Sound, heard from where it happens.
void SoundAt(std::string_view clip, Vec3 place, float volume = 1);

void SetGrey(float amount);
void Darken();
void LookAtTheGate();  // from where the scene's "GateView" says
void HandCameraToPlayer();
void TakeCameraBack();

void AddBuildingBars(bool shown);
void RemoveBuildingBars();

// The walking grid reaches out to the monsters' lair, and the gate is shut by nothing but the door.
void OpenTheField(bool open);
// Monsters without a building wait before the gate, or behind it once nothing shuts it any more.
void LetThemWaitInTheYard(bool inTheYard);
// Colour, light, people, camera and whatever has fallen; harmless if the night has touched none of them.
void RestoreDay();

}  // namespace night
}  // namespace game
