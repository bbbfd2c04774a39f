namespace Lampwarden.Game;

public enum KzDialogCondition { BattleTutorialOver, Battle, BattleBossIn, BattleWin }
