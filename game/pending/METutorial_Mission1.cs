namespace Lampwarden.Game;

// PENDING(lessons)
public class METutorial_Mission1 : MissionEvent;
