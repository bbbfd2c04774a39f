namespace Lampwarden.Game;

// PENDING(lessons)
public class METutorial_N1 : MissionEvent;
