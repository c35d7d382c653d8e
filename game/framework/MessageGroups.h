// Every message group with its range and its members; MessageIds.h turns the list into enumerations. Members count up
// from `Initial`; a number is written only after a gap. Three pairs of groups share numbers.
// clang-format off

// Windows of every scene.
MESSAGE_SECTION(UIEvent, 39000, 39103)
MESSAGE_GROUP(UILoading, 39001, 39004, ToScene, HidePanel)
MESSAGE_GROUP(UIMsgBoxTip, 39005, 39014, Show, ShowHope, ShowOkCancel, ShowOK, ShowBuilding, ShowLeftOkCancel, Hide,
              Delete)
MESSAGE_GROUP(UIInputPanel, 39015, 39019, Show, Hide, Delete)
MESSAGE_GROUP(UIProgressBar, 39020, 39032, AddShowItems, RemoveShowItems, InteractTarget, WaterProgress, ShowDogPop,
              HideDogPop, MonsterHpBar, SelectTarget, ReShow, AllHide, Delete)
MESSAGE_GROUP(UISmallTalkPanel, 39033, 39042, Show, Hide, Delete, AddTarget, RemoveTarget, ShowTalk, ShowTalks,
              ShowMultiTalk)
MESSAGE_GROUP(UIChat, 39043, 39050, Hide, Show, Delet, OnChat, OnJoin, OnLeave)
MESSAGE_GROUP(TowerCore, 39051, 39054, UpdateCoreInfo, UpdateCoreItemData)
MESSAGE_GROUP(VegetationPoolSeed, 39055, 39057, UpdateSeedItemData)
MESSAGE_GROUP(GuestSimulation, 39058, 39061, SetUIInfo, SetTipUIInfo)
MESSAGE_GROUP(Advice, 39062, 39065, Regain, CloseDescribeUI)
MESSAGE_GROUP(DeskDevelop, 39066, 39071, OpenEnterUIPanel, UpdateStrengthenUI, UpdateEnterPanel, UpdateMainPanel)
MESSAGE_GROUP(VgtaionPoolDevelop, 39072, 39078, OpenEnterPanel, UpdateEnterPanel, UpdateStrengthenPanel,
              UpdateMainPanel, UpdateSeedItemData)
MESSAGE_GROUP(WaterPumpDevelop, 39079, 39084, OpenEnterPanel, UpdateEnterPanel, UpdateStrengthenPanel, UpdateMainPanel)
MESSAGE_GROUP(TrainDevelop, 39085, 39090, OpenEnterPanel, UpdateEnterPanel, UpdateStrengthenPanel, UpdateMainPanel)
MESSAGE_GROUP(TreatMent, 39091, 39096, GetBuildingNet, UpdateEnterPanel, UpdateStrengthenPanel, UpdateMainPanel)
MESSAGE_GROUP(ConstructControlPanel, 39097, 39100, ConstructControl_OnlyOnePanel = 39099)
MESSAGE_GROUP(ChargeShopPanel, 39101, 39103, UpdateCurrPbText)

// Windows of the motel.
MESSAGE_SECTION(UIEvents_Build, 39103, 39735)
MESSAGE_GROUP(UINickName, 39104, 39108, Show, Hide, Delete)
MESSAGE_GROUP(UIMainBuild, 39109, 39113, Show, Hide, Delete)
MESSAGE_GROUP(BuildShowTime, 39114, 39120, Show, Hide, Delete, ShowAlpha, ShowNight)
MESSAGE_GROUP(UIWorkMainPanel, 39121, 39125, Show, Hide, Delete)
MESSAGE_GROUP(UIBuildInfo, 39126, 39138, Show, Hide, Delete, UpdateBuildProcess = 39133, ShowCloseBtn,
              UpdateShow = 39136, UpdatePumpMakeProcess)
MESSAGE_GROUP(UIRoleSelect, 39139, 39148, Show, Hide, Delete, ShowSelectPerson, SaveMakeItem, ShowTaskExpectPanel,
              ShowWeaponFatoryItem, CleanAll)
MESSAGE_GROUP(UIBuildConstruction, 39149, 39154, Show, Hide, Delete, ConstructionState)
MESSAGE_GROUP(UIRoleSelectList_New, 39155, 39160, Show, Hide, Delete, AutoSelectRole)
MESSAGE_GROUP(UIRoleSelectList, 39161, 39169, Show, Hide, Delete, AddSelectPerson, RemoveSelectPerson, CanSelectPerson,
              SaveSelectPerson)
MESSAGE_GROUP(UICommonShuoMing, 39170, 39178, Show, Hide, Delete, SetSelectRole = 39176, SetMaterialEnough)
MESSAGE_GROUP(UIMeterialNeed, 39179, 39185)
MESSAGE_GROUP(UIMainPanel, 39186, 39217, Show, Hide, Delete, ShowBuildInteractBtn, HideBuildInteractBtn,
              UpdateAccountRelate, UpdateDay, TimeTreasureBtn, ScoreExchange, UpdateBuildAndHope, ShowSmallTalkBtn,
              HideSamllTalkBtn, ShowFeedingDogBtn, HideFeedingDogBtn, ShowBuildStoreBtn, HideBuildStoreBtn, BuildShow,
              BuildHide, ReadEmail, ShowOrHidesSalvationBtn, BackOriginAchievementState, UpdateAchievementAbbrTxt,
              SetAchievementEndState, HideAchieveAbbr, OpenAchievementTips, CloseAchievementTips,
              UpdateMainBtnShowState, ShowFocusUI, HideFocusUI, UpdateGuestNumUI)
MESSAGE_GROUP(UIOuterTask, 39218, 39222, Show, Hide, Delete)
MESSAGE_GROUP(UILobby, 39223, 39231, Show, Hide, Delete, ToPVP, UnblockToPVP, StartWaitTime, UpdateReadyCount)
MESSAGE_GROUP(UIBaseBuild, 39232, 39237, Show, Hide, Delete, ShowScrollView)
MESSAGE_GROUP(UIDepot, 39238, 39246, Show, Hide, Delete, UpdateDataAndShow, ShowDetailPanel, HideDetailPanel,
              UpdatePillData)
MESSAGE_GROUP(UIMake, 39247, 39257, Show, Hide, Delete, ShowMakeItemList, ShowMeterialNeedItemList, SetSelectRole,
              SetMaterialEnough, ShowWeaponFactoryNeedItemList = 39256)
MESSAGE_GROUP(UIHeroInfoPanel, 39258, 39263, Show, Hide, Delete)
MESSAGE_GROUP(UIRoleInfoPanel, 39264, 39269, Show, Hide, Delete, UpdateDate)
MESSAGE_GROUP(UIRoleInfoPanel_New, 39270, 39278, Show, Hide, Delete, UpdateData, UpdateScore)
MESSAGE_GROUP(UIRoleStatePanel, 39279, 39286, Show, Hide, Delete, UpdateReadyCount, TeachTime = 39285)
MESSAGE_GROUP(UIMakeSetList, 39287, 39296, Show, Hide, Delete, AddTaskItem, RemoveTaskItem, UpdateTaskItem,
              ShowMakeList, ShowWeaponFactory)
MESSAGE_GROUP(UIFuelDevice, 39297, 39305, Show, Hide, Update, Delete, ShowGramophone, ChangeGramophone,
              UpdateGramophone)
MESSAGE_GROUP(UIPartyPanel, 39306, 39310, Show, Hide, Delete)
MESSAGE_GROUP(UISeedPanel, 39311, 39319, Show, Hide, Delete, ShowSeed, SetSelectGridIndex, RequestPlantSeed,
              RequestPlantCollect)
MESSAGE_GROUP(UISeedList, 39320, 39329, Show, Hide, Delete, SelectSeed, RemoveSeed, SetBtnInteract = 39327,
              UpdateItemData)
MESSAGE_GROUP(UITrainOrTreatmentPanel, 39330, 39339, Show, Hide, Delete, ShowWhichPanel, ShowSelectPerson, SelectItem,
              UpdateShow, UpdateProgressID)
MESSAGE_GROUP(UIGMView, 39340, 39346, Show, Hide, Delete, GetEvents, FinishEvent)
MESSAGE_GROUP(UIHeroInfoDetailPanel, 39347, 39352)
MESSAGE_GROUP(UIRank, 39353, 39358, Show, Hide, Delete, ShowRankList)
MESSAGE_GROUP(UIGetItem, 39359, 39363, Show, Hide, Delete)
MESSAGE_GROUP(UIShop, 39364, 39368, Show, Hide, Delete)
MESSAGE_GROUP(RepairToolShop, 39369, 39374, Show, Hide, Delete, UpdateUIData)
MESSAGE_GROUP(UIHandBook, 39375, 39380, Show, Hide, Delete)
MESSAGE_GROUP(UIHandBookDetial, 39381, 39385)
MESSAGE_GROUP(UIUseProp, 39386, 39394, Show, Hide, Delete)
MESSAGE_GROUP(UIUsePillItem, 39395, 39399, Show, Hide, Delete)
MESSAGE_GROUP(UIUsePillRecord, 39400, 39405, Show, Hide, Delete, UpdateShow)
MESSAGE_GROUP(UIDecomposeItem, 39406, 39410)
MESSAGE_GROUP(UIExpedition, 39411, 39417, ShowTaskScrollView = 39414, ShowTaskDetail)
MESSAGE_GROUP(UIHotelProfile, 39418, 39422, Show, Hide, Delete)
MESSAGE_GROUP(BuildObj, 39423, 39427, Delete, SetPortal, SetPortalMove)
MESSAGE_GROUP(UIRedarPanel, 39428, 39435, Show, Hide, Delete, ShowDetailInfo, SetRoleId, UpdateShow)
MESSAGE_GROUP(BuildOpinion, 39436, 39440, Show, Hide, Delete)
MESSAGE_GROUP(BuildEmail, 39441, 39447, Show, Hide, Delete, NewEmail, ShowEmail)
MESSAGE_GROUP(BuildShowEmail, 39448, 39453, Show, Hide, Delete, ShowEmail)
MESSAGE_GROUP(CashStore, 39454, 39461, Show, Hide, UpdateTime, Delete, ShowStore, UpdateStore)
MESSAGE_GROUP(TeachLog, 39462, 39468, Show, Hide, Delete, ShowSelections, Action)
MESSAGE_GROUP(TeachTalkUI, 39469, 39473)
MESSAGE_GROUP(ArmDepot, 39474, 39481, Show, Hide, Delete, UpdateDataAndShow, ShowDetailPanel, HideDetailPanel)
MESSAGE_GROUP(EmblemUI, 39482, 39488, Show, Hide, Delete, UpdateRoleData, UpdateEmblemData)
MESSAGE_GROUP(EquipArmUI, 39489, 39497, Show, Hide, Delete, UpdateRole, UpdateArmData, ShowDetail, HideDetail)
MESSAGE_GROUP(NightBeginUI, 39498, 39503, Show, Hide, Delete, ShowProcress)
MESSAGE_GROUP(NightDefenceUI, 39504, 39512, Show, Hide, Delete, ShowData, UpdateData, CancelUpdateData, SendNightResult)
MESSAGE_GROUP(NightDefenceMainUI, 39513, 39525, Show, Hide, Delete, ShowData, UpdateData, SatrtUpdateData,
              CancelUpdateData, SendNightResult, RecoveActiveAttackState, StartSweepingTimer, ShowMaskPanel)
MESSAGE_GROUP(NightDefenceResultUI, 39526, 39533, Show, Hide, Delete, UpdateResultData, NormalState, ReConnectState)
MESSAGE_GROUP(AddFuelPanel, 39534, 39539, Show, Hide, Update, Delete)
MESSAGE_GROUP(GramophonePanel, 39540, 39546, Show, Hide, Delete, PlayPbMusic, PlayFreeMusic)
MESSAGE_GROUP(SeedingPanel, 39547, 39554, Show, Hide, Delete, ChangePlant, RemovePlant, ProductPlant)
MESSAGE_GROUP(HarvestPanel, 39555, 39563, Show, Hide, Delete, ShowSeed, SetSelectGridIndex, RequestPlantSeed,
              RequestPlantCollect)
MESSAGE_GROUP(BuildTrainPanel, 39564, 39572, Show, Hide, Delete, ShowSelectPerson, SelectItem, UpdateShow,
              UpdateProgressID)
MESSAGE_GROUP(BuildTreatPanel, 39573, 39581, Show, Hide, Delete, ShowSelectPerson, SelectItem, UpdateShow,
              UpdateProgressID)
MESSAGE_GROUP(BuildReadPanel, 39582, 39591, Show, Hide, Delete, ShowSelectPerson, SelectItem, UpdateShow, UpdateData,
              UpdateProgressID)
MESSAGE_GROUP(UIConstruct, 39592, 39594)
MESSAGE_GROUP(BuildResolveRubbishPanel, 39595, 39606, Show, Hide, Delete, ShowSelectPerson, SaveMakeItem,
              ShowTaskExpectPanel, CleanAll, AddItemInfo, SubItemInfo, BuildItemList)
MESSAGE_GROUP(BuildMakeComponentPanel, 39607, 39618, Show, Hide, Delete, ShowSelectPerson, SaveMakeItem,
              ShowTaskExpectPanel, CleanAll, AddItemInfo, SubItemInfo, BuildItemList)
MESSAGE_GROUP(BuildMakeDrugPanel, 39619, 39622, AddItemInfo, SubItemInfo)
MESSAGE_GROUP(BuildMakeFoodPanel, 39623, 39634, Show, Hide, Delete, ShowSelectPerson, SaveMakeItem, ShowTaskExpectPanel,
              ShowWeaponFatoryItem, CleanAll, AddItemInfo, SubItemInfo)
MESSAGE_GROUP(BuildMakeEquipPanel, 39635, 39646, Show, Hide, Delete, ShowSelectPerson, SaveMakeItem,
              ShowTaskExpectPanel, ShowWeaponFatoryItem, CleanAll, AddItemInfo, SubItemInfo)
MESSAGE_GROUP(WorkSuggest, 39647, 39650, ShowTips, ShowMeeting)
MESSAGE_GROUP(BuildAchievement, 39651, 39654, UpdateAchievementPanel, PlayUpdateIDAni)
MESSAGE_GROUP(BuildMessageLog, 39655, 39657, ShowString)
MESSAGE_GROUP(BuildMessageCenter, 39658, 39660)
MESSAGE_GROUP(BuildPbOverdraft, 39661, 39664, Start, Complete)
MESSAGE_GROUP(TeachMain, 39665, 39676, ShowIdentityValue, IdentityCtrl, RedarControl, BuildControl, GetTrgInfo,
              GetFixInfo, GetBuildInfo, ConfigComponentCtrl_Open, ConfigComponentCtrl_Close,
              ConfigComponentCtrl_CloseAll)
MESSAGE_GROUP(TeachConstructionPanel, 39677, 39679, Open)
MESSAGE_GROUP(TeachLogPanel, 39680, 39686, ShowTime, ShowTrigger, InitPoint, ShowPoint, ShowOff)
MESSAGE_GROUP(ReliefPanel, 39687, 39693, ShowList, InitButtonData, UpdateList, Complete, InitData)
MESSAGE_GROUP(SurviveReward, 39694, 39696, Update)
MESSAGE_GROUP(BuildItemListPanel, 39697, 39699, MeterialList)
MESSAGE_GROUP(BuildPVEMaps, 39700, 39708, UpdateVigtor, selectRole, selectPoint, GoScence, StartPVE, StartFight,
              IsBound)
MESSAGE_GROUP(PVECarTrunkPanel, 39709, 39713, AddItem, OutPVE, UpdateItemData)
MESSAGE_GROUP(GasBonusPanel, 39714, 39717, UpdateState, ShowString)
MESSAGE_GROUP(UIEquipDataDesc_Panel, 39718, 39722, ShowEquipDesc, ShowSlots, Refresh)
MESSAGE_GROUP(UIEquipData_Panel, 39718, 39720, Refresh)
MESSAGE_GROUP(UIFuse_Panel, 39723, 39726, RefreshBuildNet)
MESSAGE_GROUP(UIAgent_Panel, 39727, 39729, Refresh)
MESSAGE_GROUP(UIRoleState_Panel, 39730, 39732, Refresh)
MESSAGE_GROUP(UILogStatistics, 39733, 39735, Refresh)

// The sign-in window.
MESSAGE_SECTION(UIEvents_Login, 39735, 39743)
MESSAGE_GROUP(UILogin, 39736, 39743, Login, LoginButton, Show, Hide, Delete, ShowTip)

// Windows of the island and of stops.
MESSAGE_SECTION(UIEvents_PVE, 39743, 39758)
MESSAGE_GROUP(PVEMiniMapPanel, 39744, 39748, AddGrid, CacheGrid, Player)
MESSAGE_GROUP(PVENPCTalk, 39749, 39752, AddGrid, CacheGrid)
MESSAGE_GROUP(PVEHouseMap, 39753, 39758, SelectMap, HideMap, ShowCollect, SetPlayerMove)

// Windows of battles.
MESSAGE_SECTION(UIEvents_PVP, 39758, 40139)
MESSAGE_GROUP(UISettleAccounts, 39759, 39765, Show, Hide, Delete, ToBuild, SetAcccountData)
MESSAGE_GROUP(MainPVPView, 39766, 39771, Show, Hide, Delete, Damage)
MESSAGE_GROUP(PvP_RoleAttributesPanel, 39772, 39777)
MESSAGE_GROUP(PvP_RoleDurgBagPanel, 39778, 39782)
MESSAGE_GROUP(PvP_RoleComposeWeaponPanel, 39783, 39798)
MESSAGE_GROUP(PvP_RoleItemBagPanel, 39799, 39800)
MESSAGE_GROUP(PvP_RoleCollectBarPanel, 39801, 39807, Show, Hide, Delete, UpdatePos, UpdateData)
MESSAGE_GROUP(PvP_RoleEquibInfoPanel, 39808, 39822, Show, Hide, Delete, SetHead_Activit_False, SetHand_Activit_False,
              SetBody_Activit_False, SetWeapon_Activit_False, SetEquip, SetWeapon, SetEquipHp, SetWeaponHp,
              SetWeaponBtnDo, SetWeight)
MESSAGE_GROUP(PvP_MiniMapPanel, 39823, 39829, Show, Hide, Delete, SetTargetPos, SetRoleTransform)
MESSAGE_GROUP(PvP_RoleUseItemTip, 39830, 39843, UpdateCastItem, ShowStone, ShowOil, ShowBandage, SetTouch, ShowTouch,
              HideTouch, ShowCd, ShowDepotBtn, HideDepotBtn, ShowDepot, HideDepot)
MESSAGE_GROUP(PvP_NewBag, 39844, 39852, ShowBag, ShowInfo, CloseBag, CloseInfo, CloseAll, HideBackMenu, ShowBackMenu)
MESSAGE_GROUP(PvP_RoleInfo_New, 39853, 39857, Show, Hide, InitRole)
MESSAGE_GROUP(PvP_RoleSkillPanel, 39858, 39913, ShowTouch, HideTouch, Attack_HightHide, Attack_HightShow,
              Attack_LightHide, Attack_LightShow, CancelSkillHide, CancelSkillShow, ShowDepot, HideDepot, ShowDepotBtn,
              HideDepotBtn, ChangeHide, ChangeShow, DefineHide, DefineShow, Hide, PortalHide, PortalShow, RunHide,
              RunShow, Show, SneakHide, SneakShow, StoneHide, StoneShow, SetAttackHightInteracTable, SearchOrPickShow,
              SearchOrPickHide, SetStoneInteracTable, SetStoneCD, SetAttackHightCD, SetStoneNum, Delete, SkillCDShow,
              SkillCDHide, StoneCDShow, StoneCDHide, WeaponAttackShow, WeaponAttackHide, ChangeWeaponIcon, UseOilShow,
              UseOilHide, SetOilNum, SetPlayer, Mobile_ShowStone, Mobile_ShowOil, Mobile_ShowTouch, Mobile_HideTouch,
              Mobile_SetTouch, Mobile_UpdateCastItem, Mobile_ShowBandage, Mobile_ShowCd, ShowOrHideOpenDoorBtn)
MESSAGE_GROUP(PvP_RoleGameInfoAboutPanel, 39914, 39924, Show, Hide, Delete, SetAliveNum, SetKillNum, UpdateItemAInfo,
              UpdateItemBInfo, UpdateItemCInfo, CleanItemInfo)
MESSAGE_GROUP(PvP_RoleJoyStickPanel, 39925, 39929, Show, Hide, Delete)
MESSAGE_GROUP(PvP_RoleCollectItemBagPanel, 39930, 39942, Show, Hide, Delete, SetMaxWeight = 39935, SetItemData,
              SetClickWhich, HideWeight, HideDrop, AlwaysShow = 39941)
MESSAGE_GROUP(PVP_RoleCalculatePanel, 39943, 39948, Show, Hide, Delete, SetItem)
MESSAGE_GROUP(PvP_RoleTyperLogInfoPanel, 39949, 39954, Show, Hide, Delete, ShowlogInfo)
MESSAGE_GROUP(PvP_RoleWeaponInfoPanel, 39955, 39962, Show, Hide, SetWeaponInfo, SetCurrNum, SetWhichButtonTrueOrFalse,
              Delete)
MESSAGE_GROUP(PvP_RoleLv2PanelControlPanel, 39963, 39971, Show, Hide, Delete, ShowUpdate, ShowTip, CloseAll, ShowWhich)
MESSAGE_GROUP(PvP_RoleInfoDataPanel, 39972, 39987, Show, Hide, Delete, SetHpMax, SetHpCurr, SetVitMax, SetVitCurr,
              SetAttack, SetHeadShoot, SetMoveSpeed, SetAttackSpeed, SetDefine, SetWeightMax, SetWeightCurr)
MESSAGE_GROUP(PvP_CastItemPanel, 39988, 39995, Show, Hide, SetThing, InitRoleNet, UpdateShop, UpdatePb)
MESSAGE_GROUP(PvP_RoleListPillPanel, 39988, 39993, Show, Hide, Delete, UpdateData)
MESSAGE_GROUP(PvP_RoleCloseAllLv2Panel, 39996, 40000, Show, Hide, Delete)
MESSAGE_GROUP(PvP_RoleItemListPanel, 40001, 40010, Show, Hide, Delete, UpdateData, SetName, SetItemListID, RemoveWhich,
              SendGetAllbtnDown)
MESSAGE_GROUP(PvP_RoleMapDisPanel, 40011, 40022, Show, Hide, Delete, SetMaxDis, SetRadioRealPosition,
              SetRoleRealPosition, SetRadioPointPercent, SetNextTime, SetWhichRole, SetRoleTrans)
MESSAGE_GROUP(PvP_RoleBatteryShowPanel, 40023, 40031, Show, Hide, Delete, SetBattery, SetGameTime, SetWarning,
              HideWarning)
MESSAGE_GROUP(PvP_RoleOtherRoleTipPanel, 40032, 40039, Show, Hide, Delete, SetMianPlayer, SetOtherINoise, SetHearDis)
MESSAGE_GROUP(PVP_RoleEQMessageBoxPanel, 40040, 40046, Show, Hide, Delete, ShowEQData, ShowWeaponData)
MESSAGE_GROUP(PVP_RoleKillsLivesPanel, 40047, 40053, Show, Hide, Delete, SetLive, SetKill)
MESSAGE_GROUP(PVP_RoleDamageInfoPanel, 40054, 40059, Show, Hide, Delete, SetDamage)
MESSAGE_GROUP(PVP_RolePickItemInfoPanel, 40060, 40066, Show, Hide, Delete, ShowItemData, ShowStringData)
MESSAGE_GROUP(PVP_RoleShowLogPanel, 40067, 40073, Show, Hide, Delete, ShowStringData, ShowStringHaveCD)
MESSAGE_GROUP(PVP_RoleObjTagIconPanel, 40074, 40088, Show, Hide, Delete, SetIcon, SetHidePickTag, SetPosition,
              SetPlayerTransform, SetEquipInfo, SetUseOil, ChangeSp, ShowOrHideFollowBtn)
MESSAGE_GROUP(PVP_RoleEquipObjPanel, 40089, 40094, Show, Hide, Delete, SetData)
MESSAGE_GROUP(PvP_RoleBloodBarPanel, 40095, 40101, Show, Hide, Delete, SetWhichIHpBar, SetMonsterIHpBar)
MESSAGE_GROUP(PVP_RoleKillBlood, 40102, 40107, Show, Hide, Delete, Die)
MESSAGE_GROUP(PvP_RoleBlackScreenPanel, 40108, 40111, Open, Close)
MESSAGE_GROUP(PvP_RoleGreenScreenPanel, 40112, 40116, Show, Hide, Delete)
MESSAGE_GROUP(PVPServices, 40117, 40120, SetMainView, SetMainViewTrans)
MESSAGE_GROUP(TeachPanel, 40121, 40127, SetSp_Build, SetSp_PVP, Open)
MESSAGE_GROUP(TestPosPanel, 40128, 40130, Init)
MESSAGE_GROUP(GameDescPanel, 40131, 40136, Init, SetOfflineSceneDesc, SetPVPSceneDesc, UpdateBoxNum)
MESSAGE_GROUP(RoleBloodTipAnim, 40137, 40139, SetData)

// Story windows.
MESSAGE_SECTION(UIEvents_Stroy, 40139, 40189)
MESSAGE_GROUP(UIBlackScreen, 40140, 40144, Show, Hide, Delete)
MESSAGE_GROUP(UITalk, 40145, 40152, Show, Continue, Hide, Delete, ChangeImage, HideImage)
MESSAGE_GROUP(TeachSceneUI, 40153, 40158, ShowStartBlackScreen, HideStartBlackScreen, ShowCarUI, HideCarUI)
MESSAGE_GROUP(TeachSceneSkillUI, 40159, 40189, ShowPickUI = 40168, HidePickUI, ShowItemInfoUI, HideItemInfoUI,
              ShowTimeBar = 40178, HideTimeBar, ShowItemLogInfo = 40184, RemoveMenuListener, UpdateComposeInfo)

// Tutorial windows.
MESSAGE_SECTION(UIEvents_Teach, 40189, 40192)
MESSAGE_GROUP(TeachRepairTools, 40190, 40192, ShowData)

// Figures, camera and the day.
MESSAGE_GROUP(NPCEvents, 42001, 42002)
MESSAGE_GROUP(NpcEvent, 42003, 42009, SetNpcWork, StopNpcWork, RegistNewNpc, RemoveNpc, SetNpcState_Now)
MESSAGE_GROUP(CharacterEvent, 45001, 45014, SheildCtrl, ReleaseCtrl, ChangeIdleState, ChangeMoveState, GetItemInfo,
              ChangeState, ChangeCanMoveState, ChangeWeaponType, ChangeAtkType, ChangeWeaponModel, HideRole, DoTalk)
MESSAGE_GROUP(CharacterBuilding, 45015, 45017, BuildConstruction)
MESSAGE_GROUP(CameraEvent, 45018, 45025, FollowRole = 45020, FollowTarget, SetSpeed = 45023)
MESSAGE_GROUP(DayEvent, 45026, 45030, ToDay, ToNight, UpdateDay)
MESSAGE_GROUP(AwardEvent, 45031, 45033)

// Assets and the steps by which scenes get ready.
MESSAGE_GROUP(AssetEvents, 48001, 48002)
MESSAGE_GROUP(GameEvents, 51001, 51002)
MESSAGE_GROUP(GameCheck, 51003, 51005, CheckGameAssetFinish)
MESSAGE_GROUP(BuildSceneCheck, 51006, 51010, AllMapReady, AllBuildReady, AllRequestOK)
MESSAGE_GROUP(BuildSceneBuilding, 51011, 51023, CreateConstruction, SelectConstruction, MoveConstruction,
              RotateConstrucion, EnsureConstructionRequest, EnsureConstruction, CancelConstrucion, LoadConstruction,
              BuildLevelUp, BuildRepair, BuildTear)
MESSAGE_GROUP(QuestEvent, 51024, 51027, QuestStart, QuestDo)
MESSAGE_GROUP(PVPSceneCheck, 51028, 51032, SceneMapReady, NodeCollisionReady, LockstepReady)
MESSAGE_GROUP(OffLineSceneCheck, 51033, 51035, InfoReady)
MESSAGE_GROUP(TeachSceneCheck, 51036, 51038, AllCheckIsDown)
MESSAGE_GROUP(EventSceneCheck, 51039, 51044, StartEvent, FinishAction, FinishEvent, NextEvent)
MESSAGE_GROUP(Teach_CollectTrigger, 51045, 51050)
MESSAGE_GROUP(CaveSceneCheck, 51045, 51047)

// The teaching scene.
MESSAGE_GROUP(TeachScnenEvent, 60001, 60011, Inital = 60001, WaitTimeDoQuest, CloseCarLight, ActiveMoveTrigger,
              HideMoveTrigger, ActiveMoveCollider, HideMoveCollider, ShowDeadBody, CreateEnemy, HideEnemy)
MESSAGE_GROUP(TeachSceneEnemyEvent, 60012, 60014, Inital = 60012, BoxDead)
// clang-format on
