namespace Lampwarden.Game;

// PENDING(lessons)
public class METutorial_Mission2 : MissionEvent;
