// BuildGramophoneView is the gramophone's window: the disc that is playing, and the discs that can be bought. It counts
// the disc's time down even while it is closed.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"
#include "game/net/requests/FacilityRequests.h"

namespace game {

class BuildGramophoneView : public UIPanel {
 public:
  std::shared_ptr<BuildingNet> buildNet;
  bool isPlay = false;  // a paid disc is playing
  int playId = 0;
  float playTimeCache = 0;  // seconds left of the paid disc
  bool isOpenMusicList = false;
  FIELDS(BuildGramophoneView, buildNet, isPlay, playId, playTimeCache, isOpenMusicList)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;  // the argument: the building
  void FillAnew() override;
  void OnFrame() override;

  void InitPanel();
  void ShowMusicList(bool isOpen);  // `isOpen`: whether the list is open now; this call opens or closes it
  void PlayPbMusic(int discId, int seconds);
  void PlayFreeMusic();
  void PlayCDCallBack(int discId);

 private:
  void Open(const std::shared_ptr<BuildingNet>& building);
  void ShowPlaying() const;
};

}  // namespace game
