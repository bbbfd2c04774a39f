namespace Lampwarden.Game;

// PENDING(lessons)
public class METutorial_Mission6 : MissionEvent;
