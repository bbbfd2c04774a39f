namespace Lampwarden.Game;

public class KzDialogStage;
